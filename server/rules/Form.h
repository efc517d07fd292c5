#pragma once

#include <cstdint>
#include <initializer_list>
#include <limits>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace server {

// Why a request fails. Whoever throws it has changed nothing: the ledger is not committed.
struct Refusal {
    std::int32_t code = 0;  // a ResponseStatus
    std::string description;
};

// Throws a Refusal unless the condition holds.
void require(bool holds, std::int32_t code, std::string_view description);
// The same for a request that makes no sense.
void requireSense(bool holds, std::string_view description);

// The pieces between the separators; none for an empty text.
std::vector<std::string_view> split(std::string_view text, char separator);
// Refuses what is no 32-bit number.
std::int32_t numberOf(std::string_view text, std::string_view name);

// The fields of a request. Asking for one that is missing or senseless refuses the request.
class Form {
public:
    static constexpr std::int32_t most = std::numeric_limits<std::int32_t>::max();
    static constexpr std::size_t shortText = 256;  // bytes: names, ids and keys

    explicit Form(std::string_view urlEncoded);

    bool has(std::string_view name) const;
    const std::string& text(std::string_view name, std::size_t longest = shortText) const;  // in valid UTF-8
    const std::string& nonEmpty(std::string_view name) const;
    std::string base64(std::string_view name) const;  // decoded
    std::int32_t number(std::string_view name) const;
    std::int32_t number(std::string_view name, std::int32_t least, std::int32_t largest = most) const;
    std::int32_t oneOf(std::string_view name, std::initializer_list<std::int32_t> codes) const;
    std::vector<std::int32_t> numbers(std::string_view name) const;  // all under this name, which may be none

private:
    std::vector<std::pair<std::string, std::string>> _fields;
};

}  // namespace server
