#include "server/rules/Form.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "app/protocol/ResponseStatus.h"
#include "platform/data/Base64.h"
#include "platform/data/Number.h"
#include "platform/data/Utf8.h"

namespace server {
namespace {

void requireField(bool holds, std::string_view name, std::string_view fault) {
    if (!holds) requireSense(false, std::string(name) + " " + std::string(fault));
}

std::string urlDecoded(std::string_view text) {
    std::string bytes;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned char byte = text[i] == '+' ? ' ' : text[i];
        if (byte == '%') {
            const char* digits = text.data() + i + 1;
            i += 2;
            requireSense(i < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2,
                         "the form is broken");
        }
        bytes += char(byte);
    }
    return bytes;
}

// Valid UTF-8 without the zero character.
bool isText(std::string_view bytes) {
    for (std::size_t at = 0; at < bytes.size();) {
        const std::size_t begin = at;
        const char32_t character = platform::nextCharacter(bytes, at);
        const bool isBroken = character == U'\uFFFD' && bytes.substr(begin, at - begin) != "\uFFFD";
        if (character == 0 || isBroken) return false;
    }
    return true;
}

}  // namespace

void require(bool holds, std::int32_t code, std::string_view description) {
    if (!holds) throw Refusal{code, std::string(description)};
}

void requireSense(bool holds, std::string_view description) {
    require(holds, app::protocol::ResponseStatus::BadRequest, description);
}

std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (std::size_t begin = 0; !text.empty() && begin <= text.size();) {
        const std::size_t end = std::min(text.find(separator, begin), text.size());
        pieces.push_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return pieces;
}

std::int32_t numberOf(std::string_view text, std::string_view name) {
    const auto number = platform::parseNumber<std::int32_t>(text);
    requireField(number.has_value(), name, "is no number");
    return *number;
}

Form::Form(std::string_view urlEncoded) {
    for (std::string_view field : split(urlEncoded, '&')) {
        const std::size_t sign = field.find('=');
        if (sign != field.npos)
            _fields.emplace_back(urlDecoded(field.substr(0, sign)), urlDecoded(field.substr(sign + 1)));
    }
}

bool Form::has(std::string_view name) const {
    return std::ranges::any_of(_fields, [&](const auto& field) { return field.first == name; });
}

const std::string& Form::text(std::string_view name, std::size_t longest) const {
    const auto field = std::ranges::find_if(_fields, [&](const auto& one) { return one.first == name; });
    requireField(field != _fields.end(), name, "is missing");
    requireField(field->second.size() <= longest, name, "is too long");
    requireField(isText(field->second), name, "is no text");
    return field->second;
}

const std::string& Form::nonEmpty(std::string_view name) const {
    const std::string& value = text(name);
    requireField(!value.empty(), name, "is empty");
    return value;
}

std::string Form::base64(std::string_view name) const {
    std::optional<std::string> bytes = platform::base64Decode(text(name, std::string::npos));
    requireField(bytes.has_value(), name, "is no Base64");
    return std::move(*bytes);
}

std::int32_t Form::number(std::string_view name) const { return numberOf(text(name), name); }

std::int32_t Form::number(std::string_view name, std::int32_t least, std::int32_t largest) const {
    const std::int32_t value = number(name);
    requireField(value >= least && value <= largest, name, "is out of range");
    return value;
}

std::int32_t Form::oneOf(std::string_view name, std::initializer_list<std::int32_t> codes) const {
    const std::int32_t value = number(name);
    requireField(std::ranges::count(codes, value) > 0, name, "is no known code");
    return value;
}

std::vector<std::int32_t> Form::numbers(std::string_view name) const {
    std::vector<std::int32_t> values;
    for (const auto& [key, value] : _fields)
        if (key == name) values.push_back(numberOf(value, name));
    return values;
}

}  // namespace server
