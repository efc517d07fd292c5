#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Record.h"

// Serialisation of records as JSON documents. A document is compact text: the fields in the order of the description,
// choices as their numbers but as names where they key a map, an absent value as null.
namespace platform {

// A document that can't be taken. Says where: the source, the line and the field.
class DataError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct JsonOptions {
    std::string source = {};           // named in errors: a file, an address
    bool strict = false;               // an unknown key is an error: for documents that people write
    bool comments = false;             // allows // and /* */
    std::size_t largest = 256u << 20;  // in bytes
    int deepest = 64;                  // objects and lists within each other
    // If given, a faulty value is noted here and left unchanged, and reading goes on.
    std::vector<std::string>* faults = nullptr;
    void* context = nullptr;  // handed to the custom kinds of other floors
    // Values that people gave a name, as JSON: "$name" in the text stands for one of them.
    const OrderedMap<std::string, std::string>* names = nullptr;
};

// A pull parser: it reads a text from front to back and builds no tree. `read` fills a value of any described
// type; the other operations are for callers that walk a document themselves. Every one of them may throw a DataError.
class JsonReader {
public:
    enum class Token { Null, Flag, Number, Text, Object, List };

    explicit JsonReader(std::string_view text, JsonOptions options = {});

    // Fills a value. What the text doesn't mention stays as it is, and so does what it gives as null,
    // unless the type has a form for absent.
    void read(const Type& type, void* value);

    Token next();     // what stands next, without taking it
    bool readNull();  // takes a null if one stands next
    bool readFlag();
    std::int64_t readInteger();
    double readReal();
    std::string readText();

    // for (reader.beginObject(); reader.nextKey(key);) ...
    void beginObject();
    bool nextKey(std::string& key);
    // for (reader.beginList(); reader.nextItem();) ...
    void beginList();
    bool nextItem();

    std::string_view skip();                        // passes a value over and returns its text
    JsonReader again(std::string_view part) const;  // reads a part that was passed over
    void end();                                     // nothing may follow

    [[noreturn]] void fail(std::string_view message) const;
    std::string place() const;  // "file:line: field.list[2]", for warnings

    template <class C>
    C& context() const {
        return *static_cast<C*>(_options.context);
    }
    const JsonOptions& options() const { return _options; }

private:
    struct Step {
        std::string_view key;
        std::int64_t index = -1;  // -1 in an object
        bool first = true;
    };

    void space();
    char need(const char* what);
    void expect(char character);
    void enter(char bracket, std::int64_t index);
    bool advance(char closing);
    std::string_view rawText(bool& escaped);
    std::string_view number();
    void unescape(std::string_view raw, std::string& out) const;

    bool readNamed(const Type& type, void* value);
    void readPart(const Type& type, void* value);
    void readRecord(const Type& type, void* record);
    void readItems(const Type& type, void* list);
    void readMap(const Type& type, void* map);
    void readKey(const Type& type, std::string_view key, void* value);

    JsonOptions _options;
    const char* _begin;
    const char* _at;
    const char* _end;
    std::vector<Step> _path;
};

enum class Shown {
    Stored,  // as it is stored
    Openly,  // secrets hidden: for logs and screens
};

void writeJson(std::string& out, const Type& type, const void* value, Shown shown = Shown::Stored);
void writeJsonText(std::string& out, std::string_view text);
void writeJsonReal(std::string& out, double number, bool narrow = false);  // narrow: as a float would read it

template <class T>
std::string toJson(const T& value, Shown shown = Shown::Stored) {
    std::string out;
    writeJson(out, type<T>(), &value, shown);
    return out;
}

// Reads into a value that is there already.
template <class T>
void readJson(std::string_view text, T& into, JsonOptions options = {}) {
    JsonReader reader(text, std::move(options));
    reader.read(type<T>(), &into);
    reader.end();
}

template <class T>
T fromJson(std::string_view text, JsonOptions options = {}) {
    T value{};
    readJson(text, value, std::move(options));
    return value;
}

}  // namespace platform
