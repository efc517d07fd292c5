#include "tools/soak/game/Spoiler.h"

#include <iterator>
#include <map>
#include <string_view>
#include <vector>

#include "platform/data/Json.h"

namespace tools {
namespace {

using platform::JsonReader;

// Where the values of a document stand, by their paths. All items of a list have one path, so that a long list is
// not spoilt more often than a single field.
using Values = std::map<std::string, std::vector<std::string_view>>;

void collect(std::string_view json, const std::string& path, Values& values) {
    values[path].push_back(json);
    JsonReader reader(json);
    if (reader.next() == JsonReader::Token::List) {
        for (reader.beginList(); reader.nextItem();) collect(reader.skip(), path + "[]", values);
    } else if (reader.next() == JsonReader::Token::Object) {
        reader.beginObject();
        for (std::string key; reader.nextKey(key);) collect(reader.skip(), path + '.' + key, values);
    }
}

template <class List>
const auto& anyOf(const List& list, platform::Rng& random) {
    return *std::next(std::begin(list), random.below(int(std::size(list))));
}

std::string substituteFor(std::string_view value, bool keepsType, platform::Rng& random) {
    static const char* const anything[] = {"null", "true", "7", "\"text\"", "[]", "{}", "[null]", "[{}]", "1e999"};
    static const char* const numbers[] = {"0",   "1",       "2",          "6",  "61",
                                          "999", "1000000", "2147483647", "-1", "-2147483648"};
    static const char* const beyond[] = {"0.5", "4102444800", "9223372036854775807", "-9223372036854775808"};
    static const std::string texts[] = {
        R"("")",  R"("unknown")", R"("-1")",        R"("2147483647")",
        R"("0")", R"("../..")",   R"("{0}{9}<b>")", '"' + std::string(20000, 'W') + '"'};
    if (!keepsType) return anyOf(anything, random);
    if (value.starts_with('"')) return anyOf(texts, random);
    if (value.starts_with('{')) return random.below(2) ? "{}" : "null";
    if (!value.starts_with('[')) return random.below(8) == 0 ? anyOf(beyond, random) : anyOf(numbers, random);
    const std::string items(value.substr(1, value.size() - 2));
    return items.empty() || random.below(2) ? "[]" : '[' + items + ',' + items + ']';
}

std::string spoilOne(std::string& reply, bool keepsType, platform::Rng& random) {
    Values values;
    collect(reply, "", values);
    const auto& [path, places] = anyOf(values, random);
    const std::string_view value = anyOf(places, random);
    const auto at = std::size_t(value.data() - reply.data());
    if (at > 0 && reply[at - 1] == ':' && random.below(6) == 0) {
        reply.insert(at - 2, "_");  // under a name that nobody knows, it is missing
        return path + " is missing";
    }
    const std::string substitute = substituteFor(value, keepsType, random);
    reply.replace(at, value.size(), substitute);
    return path + " is " + substitute.substr(0, 40);
}

}  // namespace

std::string spoil(std::string& reply, platform::Rng& random) {
    const bool isJson = reply.starts_with('{');
    if (reply.empty() || random.below(isJson ? 20 : 2) == 0) {
        reply.resize(std::size_t(random.below(int(reply.size()))));
        return "cut off after " + std::to_string(reply.size()) + " bytes";
    }
    if (!isJson) {
        for (int i = 0; i < 20; ++i) reply[std::size_t(random.below(int(reply.size())))] = char(random.next());
        return "noise";
    }

    // A value of another type never gets past the reader, so most keep theirs, and then several go at once.
    if (random.below(4) == 0) return spoilOne(reply, false, random);
    std::string how = spoilOne(reply, true, random);
    for (int more = random.below(2) * random.below(8); more > 0; --more) how += ", " + spoilOne(reply, true, random);
    return how;
}

}  // namespace tools
