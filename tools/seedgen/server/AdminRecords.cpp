#include "tools/seedgen/server/AdminRecords.h"

#include <algorithm>

#include "platform/data/Number.h"
#include "platform/data/Record.h"
#include "platform/data/Trim.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(RequestLevel, (), (level_id, config))
BOOST_DESCRIBE_STRUCT(RequestUpdateLevel, (), (id, level_id, config))
BOOST_DESCRIBE_STRUCT(RequestSeed, (), (type, level_id, seed_generator_id, seed))
BOOST_DESCRIBE_STRUCT(RequestSeedStatistic, (),
                      (seed_id, run_count, win_count, win_count_extra, lose_count, win_accuracy_count,
                       win_count_extra_accuracy, lose_accuracy_count, seed_dynamic))
BOOST_DESCRIBE_STRUCT(ResponseGetLevel, (), (id, level_id, config))
BOOST_DESCRIBE_STRUCT(ResponseGetSeed, (), (id, type, level_id, seed))

const platform::Type& typeOf(const RequestLevel*) { return platform::record<RequestLevel>("RequestLevel"); }
const platform::Type& typeOf(const RequestUpdateLevel*) {
    return platform::record<RequestUpdateLevel, platform::LeftOut<&RequestUpdateLevel::levelConfig>>(
        "RequestUpdateLevel");
}
const platform::Type& typeOf(const RequestSeed*) { return platform::record<RequestSeed>("RequestSeed"); }
const platform::Type& typeOf(const RequestSeedStatistic*) {
    return platform::record<RequestSeedStatistic>("RequestSeedStatistic");
}
const platform::Type& typeOf(const ResponseGetLevel*) { return platform::record<ResponseGetLevel>("ResponseGetLevel"); }
const platform::Type& typeOf(const ResponseGetSeed*) { return platform::record<ResponseGetSeed>("ResponseGetSeed"); }

namespace {

// The text up to a mark, which is taken off with it; the rest where the mark is missing.
std::string_view cut(std::string_view& text, std::string_view mark) {
    const std::size_t end = std::min(text.find(mark), text.size());
    const std::string_view part = text.substr(0, end);
    text.remove_prefix(std::min(end + mark.size(), text.size()));
    return part;
}

// The number behind the "=" of a line: -1 where there is no "=", 0 where nothing follows it, absent for what is none.
std::optional<std::int32_t> parseValue(std::string_view line) {
    if (line.find('=') == line.npos) return -1;
    cut(line, "=");
    if (line.empty()) return 0;
    line = platform::trimmed(line);
    if (line.starts_with('+')) line.remove_prefix(1);
    return platform::parseNumber<std::int32_t>(line);
}

}  // namespace

RequestSeedStatistic RequestSeedStatistic::convertToRequestObject(const GResult& result) {
    return {.run_count = result.numberRuns,
            .win_count = result.numberA,
            .win_count_extra = result.numberB,
            .lose_count = result.numberC,
            .seed_dynamic = result.convertGraphicsToCSVString()};
}

// Three parts with a line of hyphens between them: the class and the number of plays, three counts, the plays. The last
// may be empty, and a play may hold a hyphen.
std::optional<RequestSeedStatistic> RequestSeedStatistic::convertToRequestObject(std::string_view text) {
    constexpr std::string_view separator = "\n----\n";
    std::string_view head = cut(text, separator);
    if (text.find(separator) == text.npos) return {};
    std::string_view counts = cut(text, separator);

    cut(head, "\n");
    RequestSeedStatistic statistic;
    for (auto [part, field] : {std::pair{&head, &statistic.run_count},
                               {&counts, &statistic.win_count},
                               {&counts, &statistic.win_count_extra},
                               {&counts, &statistic.lose_count}}) {
        const std::optional<std::int32_t> value = parseValue(cut(*part, "\n"));
        if (!value) return {};
        *field = *value;
    }
    while (!text.empty())
        if (std::string_view line = cut(text, "\n"); !line.empty()) statistic.seed_dynamic.append(line).append("\n");
    return statistic;
}

engine::SeedConfig ResponseGetSeed::GetSeed() const {
    engine::SeedConfig result = seed;
    result.id = id;
    result.typeSID = type;
    return result;
}

}  // namespace tools
