#include "platform/data/Json.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "platform/data/Number.h"
#include "platform/data/Utf8.h"

namespace platform {

JsonReader::JsonReader(std::string_view text, JsonOptions options)
    : _options(std::move(options)), _begin(text.data()), _at(text.data()), _end(text.data() + text.size()) {
    if (text.size() > _options.largest) fail("the text is too large");
    if (text.starts_with("\xEF\xBB\xBF")) _at += 3;
}

void JsonReader::read(const Type& type, void* value) {
    if (_options.names && readNamed(type, value)) return;
    if (type.kind == Kind::Custom) return type.custom->read(*this, value);
    if (readNull()) {
        if (type.kind == Kind::Text) static_cast<std::string*>(value)->clear();
        if (type.items && !type.items->fixed) type.items->clear(value);
        return;
    }
    switch (type.kind) {
        case Kind::Flag: *static_cast<bool*>(value) = readFlag(); return;
        case Kind::Real: {
            const char* start = _at;
            double number = readReal();
            if (type.size == sizeof(double)) {
                *static_cast<double*>(value) = number;
            } else if (std::abs(number) <= std::numeric_limits<float>::max()) {
                *static_cast<float*>(value) = float(number);
            } else {
                _at = start;
                fail("the number is out of range");
            }
            return;
        }
        case Kind::Text: *static_cast<std::string*>(value) = readText(); return;
        case Kind::Integer: {
            const char* start = _at;
            if (type.size == 8 && !type.isSigned) {  // the upper half is more than readInteger() can tell
                if (const auto whole = parseNumber<std::uint64_t>(number()))
                    return setIntegerAt(type, value, std::int64_t(*whole));
                _at = start;
            }
            std::int64_t number = readInteger();
            int bits = int(type.size) * 8;
            bool fits = type.isSigned ? bits == 64 || (number >> (bits - 1)) == (number >> 63)
                                      : number >= 0 && (bits == 64 || number >> bits == 0);
            if (!fits) {
                _at = start;
                fail("the number is out of range");
            }
            return setIntegerAt(type, value, number);
        }
        case Kind::Choice: {
            if (next() == Token::Text) return readKey(type, readText(), value);
            const char* start = _at;
            std::int64_t number = readInteger();
            if (type.nameOf(number).empty()) {
                _at = start;
                fail(std::string(type.name) + " has no value " + std::to_string(number));
            }
            return setIntegerAt(type, value, number);
        }
        case Kind::Record: return readRecord(type, value);
        case Kind::Map: return readMap(type, value);
        case Kind::List: return readItems(type, value);
        case Kind::Optional:
            // An item that is there is read on, so that a text may name only what differs.
            return read(type.items->type(),
                        type.items->size(value) ? const_cast<void*>(type.items->at(value, 0)) : type.items->add(value));
        case Kind::Custom: return;
    }
}

bool JsonReader::readNamed(const Type& type, void* value) {
    if (next() != Token::Text || _end - _at < 3 || _at[1] != '$') return false;
    if (_at[2] >= '0' && _at[2] <= '9') return false;  // a price
    JsonReader reader = *this;
    std::string name = reader.readText().substr(1);
    const std::string* meant = _options.names->find(name);
    if (!meant) fail("no value is called $" + name);
    if (reader._options.deepest-- == 0) fail("$" + name + " stands for itself");
    readText();
    reader._options.source = "$" + name;
    reader._begin = reader._at = meant->data();
    reader._end = meant->data() + meant->size();
    reader.read(type, value);
    return true;
}

void JsonReader::readPart(const Type& type, void* value) {
    if (!_options.faults) return read(type, value);
    const char* start = _at;
    std::size_t depth = _path.size();
    try {
        read(type, value);
    } catch (const DataError& error) {
        _at = start;
        _path.resize(depth);
        skip();  // a text that is no JSON ends here all the same
        _options.faults->push_back(error.what());
    }
}

void JsonReader::readRecord(const Type& type, void* record) {
    std::size_t expected = 0;  // fields mostly come in the order of the description
    bool escaped = false;
    std::string plain;
    for (enter('{', -1); advance('}');) {
        std::string_view key = rawText(escaped);
        _path.back().key = key;
        if (escaped) {
            unescape(key, plain);
            key = plain;
        }
        expect(':');
        const Field* field = nullptr;
        if (expected < type.fields.size() && type.fields[expected].name == key)
            field = &type.fields[expected];
        else
            field = type.find(key);
        if (field) expected = std::size_t(field - type.fields.data()) + 1;

        if (!field && _options.strict) fail(std::string(type.name) + " has no field of this name");
        if (!field || field->marks & (ReadOnly | NotStored))
            skip();
        else
            readPart(field->type(), field->in(record));
    }
    if (type.afterRead) type.afterRead(record);
}

void JsonReader::readItems(const Type& type, void* list) {
    const Items& items = *type.items;
    items.clear(list);
    std::size_t count = 0;
    for (enter('[', 0); advance(']'); ++count) {
        std::size_t most = items.fixed ? items.fixed : items.most;
        if (count == most) fail("the list has more than " + std::to_string(most) + " entries");
        readPart(items.type(), items.fixed ? const_cast<void*>(items.at(list, count)) : items.add(list));
    }
}

void JsonReader::readMap(const Type& type, void* map) {
    const Items& items = *type.items;
    items.clear(map);
    Value key(items.keyType());
    std::string name;
    for (beginObject(); nextKey(name);) {
        readKey(items.keyType(), name, key.get());
        readPart(items.type(), items.addUnder(map, key.get()));
    }
}

void JsonReader::readKey(const Type& type, std::string_view key, void* value) {
    if (type.kind == Kind::Text) {
        *static_cast<std::string*>(value) = key;
        return;
    }
    std::optional<std::int64_t> number = type.valueOf(key);
    if (!number) {
        const auto parsed = parseNumber<std::int64_t>(key);
        if (parsed && (type.kind == Kind::Integer || !type.nameOf(*parsed).empty())) number = parsed;
    }
    if (!number) fail(std::string(type.name) + " has no value " + std::string(key));
    setIntegerAt(type, value, *number);
}

JsonReader::Token JsonReader::next() {
    switch (need("a value")) {
        case 'n': return Token::Null;
        case 't':
        case 'f': return Token::Flag;
        case '"': return Token::Text;
        case '{': return Token::Object;
        case '[': return Token::List;
        default: return Token::Number;
    }
}

bool JsonReader::readNull() {
    if (need("a value") != 'n') return false;
    if (std::string_view(_at, std::size_t(_end - _at)).substr(0, 4) != "null") fail("this is no value");
    _at += 4;
    return true;
}

bool JsonReader::readFlag() {
    need("a flag");
    std::string_view rest(_at, std::size_t(_end - _at));
    if (rest.starts_with("true")) return _at += 4, true;
    if (rest.starts_with("false")) return _at += 5, false;
    fail("a flag is true or false");
}

std::string_view JsonReader::number() {
    need("a number");
    const char* start = _at;
    while (_at < _end &&
           ((*_at >= '0' && *_at <= '9') || *_at == '-' || *_at == '+' || *_at == '.' || *_at == 'e' || *_at == 'E'))
        ++_at;
    return {start, std::size_t(_at - start)};
}

std::int64_t JsonReader::readInteger() {
    std::string_view text = number();
    if (const auto result = parseNumber<std::int64_t>(text)) return *result;

    // Some tools write whole numbers with a point.
    _at = text.data();
    double real = readReal();
    const bool isWhole = real == std::floor(real);
    if (!isWhole || std::abs(real) > 9007199254740992.0) {
        _at = text.data();
        fail(isWhole ? "the number is out of range" : "this must be a whole number");
    }
    return std::int64_t(real);
}

double JsonReader::readReal() {
    std::string_view text = number();
    const auto result = parseNumber<double>(text);
    if (!result) {
        _at = text.data();
        fail("this is no number");
    }
    return *result;
}

std::string JsonReader::readText() {
    bool escaped = false;
    std::string_view raw = rawText(escaped);
    if (!escaped) return std::string(raw);
    std::string text;
    unescape(raw, text);
    return text;
}

std::string_view JsonReader::rawText(bool& escaped) {
    if (need("a text") != '"') fail("this must be a text in quotation marks");
    const char* start = ++_at;
    escaped = false;
    for (; _at < _end && *_at != '"'; ++_at) {
        if (static_cast<unsigned char>(*_at) < 0x20) fail("a text holds a control character");
        if (*_at == '\\') {
            escaped = true;
            if (++_at == _end) break;
        }
    }
    if (_at >= _end) fail("a text has no end");
    return {start, std::size_t(_at++ - start)};
}

void JsonReader::unescape(std::string_view raw, std::string& out) const {
    auto unit = [&](std::size_t at) -> std::uint32_t {
        std::uint32_t value = 0;
        if (at + 4 > raw.size()) fail("\\u needs four digits");
        auto [end, error] = std::from_chars(raw.data() + at, raw.data() + at + 4, value, 16);
        if (error != std::errc() || end != raw.data() + at + 4) fail("\\u needs four digits");
        return value;
    };
    out.clear();
    for (std::size_t i = 0; i < raw.size(); ++i) {
        if (raw[i] != '\\') {
            out += raw[i];
            continue;
        }
        switch (raw[++i]) {
            case '"': out += '"'; break;
            case '\\': out += '\\'; break;
            case '/': out += '/'; break;
            case 'b': out += '\b'; break;
            case 'f': out += '\f'; break;
            case 'n': out += '\n'; break;
            case 'r': out += '\r'; break;
            case 't': out += '\t'; break;
            case 'u': {
                std::uint32_t point = unit(i + 1);
                i += 4;
                bool high = point >= 0xD800 && point < 0xDC00;
                if (high && raw.substr(i + 1).starts_with("\\u")) {
                    std::uint32_t low = unit(i + 3);
                    if (low >= 0xDC00 && low < 0xE000) {
                        point = 0x10000 + ((point - 0xD800) << 10) + (low - 0xDC00);
                        i += 6;
                    }
                }
                if (point >= 0xD800 && point < 0xE000) point = 0xFFFD;  // half a pair means nothing
                appendCharacter(out, point);
                break;
            }
            default: fail("a text has an unknown escape");
        }
    }
}

void JsonReader::beginObject() { enter('{', -1); }

bool JsonReader::nextKey(std::string& key) {
    if (!advance('}')) return false;
    bool escaped = false;
    std::string_view raw = rawText(escaped);
    _path.back().key = raw;
    if (escaped)
        unescape(raw, key);
    else
        key = raw;
    expect(':');
    return true;
}

void JsonReader::beginList() { enter('[', 0); }

bool JsonReader::nextItem() { return advance(']'); }

void JsonReader::enter(char bracket, std::int64_t index) {
    if (need("a value") != bracket) fail(bracket == '{' ? "this must be an object" : "this must be a list");
    if (int(_path.size()) >= _options.deepest) fail("the text is nested too deep");
    ++_at;
    _path.push_back({{}, index});
}

// Steps to the next entry of the object or list that is open; false when it ends here.
bool JsonReader::advance(char closing) {
    Step& step = _path.back();
    if (need("the next entry") == closing) {
        ++_at;
        _path.pop_back();
        return false;
    }
    if (!step.first) {
        expect(',');
        if (need("the next entry") == closing) {
            _path.pop_back();  // the entry before it is not to blame
            fail(std::string("no comma may stand before ") + closing);
        }
        if (step.index >= 0) ++step.index;
    }
    step.first = false;
    return true;
}

std::string_view JsonReader::skip() {
    need("a value");
    const char* start = _at;
    switch (next()) {
        case Token::Null: readNull(); break;
        case Token::Flag: readFlag(); break;
        case Token::Number: readReal(); break;
        case Token::Text: {
            bool escaped = false;
            rawText(escaped);
            break;
        }
        case Token::Object:
            for (enter('{', -1); advance('}');) {
                bool escaped = false;
                _path.back().key = rawText(escaped);
                expect(':');
                skip();
            }
            break;
        case Token::List:
            for (enter('[', 0); advance(']');) skip();
            break;
    }
    return {start, std::size_t(_at - start)};
}

JsonReader JsonReader::again(std::string_view part) const {
    JsonReader reader = *this;
    reader._at = part.data();
    reader._end = part.data() + part.size();
    return reader;
}

void JsonReader::end() {
    space();
    if (_at < _end) fail("something follows the end of the document");
}

void JsonReader::space() {
    for (;;) {
        while (_at < _end && (*_at == ' ' || *_at == '\n' || *_at == '\t' || *_at == '\r')) ++_at;
        if (!_options.comments || _end - _at < 2 || *_at != '/') return;
        std::string_view rest(_at, std::size_t(_end - _at));
        std::size_t end = 0;
        if (rest[1] == '/') {
            end = rest.find('\n');
        } else if (rest[1] == '*') {
            end = rest.find("*/", 2);
            if (end == rest.npos) fail("a comment has no end");
            end += 2;
        } else {
            return;
        }
        _at = end == rest.npos ? _end : _at + end;
    }
}

// The next character that means something.
char JsonReader::need(const char* what) {
    if (_at != _end && static_cast<unsigned char>(*_at) > ' ' && *_at != '/') return *_at;
    space();
    if (_at == _end) fail(std::string("the text ends where ") + what + " should stand");
    return *_at;
}

void JsonReader::expect(char character) {
    if (need("more") != character) fail(std::string("here should stand ") + character);
    ++_at;
}

std::string JsonReader::place() const {
    std::size_t line = 1;
    for (const char* c = _begin; c < _at; ++c) line += *c == '\n';
    std::string text = _options.source.empty() ? "line " : _options.source + ":";
    text += std::to_string(line);
    std::string field;
    for (const Step& step : _path) {
        if (step.index >= 0)
            field += '[' + std::to_string(step.index) + ']';
        else if (!step.key.empty())
            field += (field.empty() ? "" : ".") + std::string(step.key.substr(0, 80));
    }
    return field.empty() ? text : text + ": " + field;
}

void JsonReader::fail(std::string_view message) const { throw DataError(place() + ": " + std::string(message)); }

// ---------------------------------------------------------------------------------------------------

void writeJsonText(std::string& out, std::string_view text) {
    static constexpr char digits[] = "0123456789abcdef";
    out += '"';
    std::size_t plain = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        auto c = static_cast<unsigned char>(text[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        out.append(text, plain, i - plain);
        plain = i + 1;
        switch (c) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\r': out += "\\r"; break;
            case '\t': out += "\\t"; break;
            default: out.append("\\u00").append(1, digits[c >> 4]).append(1, digits[c & 15]);
        }
    }
    out.append(text, plain);
    out += '"';
}

void writeJsonReal(std::string& out, double number, bool narrow) {
    if (!std::isfinite(number)) {
        out += "null";
        return;
    }
    char buffer[40];
    auto [end, error] = narrow ? std::to_chars(buffer, std::end(buffer), float(number))
                               : std::to_chars(buffer, std::end(buffer), number);
    std::string_view text(buffer, std::size_t(end - buffer));
    std::size_t exponent = text.find('e');
    out += text.substr(0, exponent);
    if (text.find('.') == text.npos) out += ".0";  // readers must see that this is no integer
    if (exponent != text.npos) out += text.substr(exponent);
}

namespace {

void writeInteger(std::string& out, const Type& type, const void* value) {
    char buffer[24];
    std::int64_t number = integerAt(type, value);
    auto end = type.isSigned || type.size < 8 ? std::to_chars(buffer, std::end(buffer), number).ptr
                                              : std::to_chars(buffer, std::end(buffer), std::uint64_t(number)).ptr;
    out.append(buffer, std::size_t(end - buffer));
}

void writeKey(std::string& out, const Type& type, const void* key) {
    if (type.kind == Kind::Text) return writeJsonText(out, *static_cast<const std::string*>(key));
    out += '"';
    std::string_view name = type.kind == Kind::Choice ? type.nameOf(integerAt(type, key)) : std::string_view();
    if (name.empty())
        writeInteger(out, type, key);
    else
        out += name;
    out += '"';
}

void writeRecord(std::string& out, const Type& type, const void* record, Shown shown) {
    char separator = '{';
    for (const Field& field : type.fields) {
        if (field.marks & NotStored) continue;
        out += separator;
        separator = ',';
        out += '"';
        out += field.name;
        out += "\":";
        if (shown == Shown::Openly && field.marks & Secret) {
            out += "\"***\"";
        } else if (field.compute) {
            Value value(field.type());
            field.compute(record, value.get());
            writeJson(out, field.type(), value.get(), shown);
        } else {
            writeJson(out, field.type(), field.in(record), shown);
        }
    }
    out += separator == '{' ? "{}" : "}";
}

}  // namespace

void writeJson(std::string& out, const Type& type, const void* value, Shown shown) {
    switch (type.kind) {
        case Kind::Flag: out += *static_cast<const bool*>(value) ? "true" : "false"; return;
        case Kind::Integer:
        case Kind::Choice: return writeInteger(out, type, value);
        case Kind::Real:
            if (type.size == sizeof(float)) return writeJsonReal(out, *static_cast<const float*>(value), true);
            return writeJsonReal(out, *static_cast<const double*>(value));
        case Kind::Text: return writeJsonText(out, *static_cast<const std::string*>(value));
        case Kind::Custom: return type.custom->write(out, value);
        case Kind::Record: return writeRecord(out, type, value, shown);
        case Kind::Optional:
            if (type.items->size(value) == 0)
                out += "null";
            else
                writeJson(out, type.items->type(), type.items->at(value, 0), shown);
            return;
        case Kind::List:
        case Kind::Map: {
            const Items& items = *type.items;
            bool isMap = type.kind == Kind::Map;
            out += isMap ? '{' : '[';
            for (std::size_t i = 0, count = items.size(value); i < count; ++i) {
                if (i) out += ',';
                if (isMap) {
                    writeKey(out, items.keyType(), items.keyAt(value, i));
                    out += ':';
                }
                writeJson(out, items.type(), items.at(value, i), shown);
            }
            out += isMap ? '}' : ']';
            return;
        }
    }
}

}  // namespace platform
