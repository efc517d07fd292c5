#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <limits>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The command line, read in the same way by every program:
//
//     int main(int argc, char** argv) {
//         return platform::runMain({.name = "soak", .arguments = "[PLAYS]", .purpose = "Plays every level.",
//                                   .options = {{"--seed", "N", "the same number gives the same plays"}}},
//                                  argc, argv, soak);  // int soak(const platform::Options&)
//     }
//
// A program with a screen starts through `Program::start`, which adds its own options to these.
namespace platform {

struct Option {
    std::string name;   // "--seed"
    std::string value;  // what the help calls its value; empty for a flag
    std::string help;
};

// What a program takes. The help is made of it, and whatever it doesn't name is refused.
struct Usage {
    std::string name;
    std::string arguments = {};  // "FILE [SIZE] [NAME...]": brackets for what may be left out, dots for any number
    std::string purpose = {};
    std::vector<Option> options = {};

    std::string help() const;
};

// A command line that makes no sense. A program ends with status 2 on it.
class UsageError : public std::invalid_argument {
public:
    using std::invalid_argument::invalid_argument;
};

// A command line that fits a usage. Everything here throws a UsageError where it doesn't.
class Options {
public:
    Options(const Usage& usage, const std::vector<std::string>& words);  // without the program's name

    bool has(std::string_view option) const { return text(option).has_value(); }
    std::optional<std::string> text(std::string_view option) const;  // the last, if it is given several times
    std::vector<std::string> texts(std::string_view option) const;
    template <class Integer = int>
    std::optional<Integer> number(std::string_view option, Integer least = 0) const {
        const std::optional<std::string> value = text(option);
        return value ? std::optional(toNumber(*value, least)) : std::nullopt;
    }
    std::optional<std::chrono::system_clock::time_point> date(
        std::string_view option) const;  // "2026-05-01T08:30", UTC

    // The words that are no options, in their order.
    const std::vector<std::string>& arguments() const { return _arguments; }
    std::optional<std::string> textAt(std::size_t argument) const;
    template <class Integer = int>
    std::optional<Integer> numberAt(std::size_t argument, Integer least = 0) const {
        return argument < _arguments.size() ? std::optional(toNumber(_arguments[argument], least)) : std::nullopt;
    }

    template <class Integer = int>
    static Integer toNumber(std::string_view word, Integer least = 0) {
        return Integer(numberWithin(word, std::int64_t(least), std::numeric_limits<Integer>::max()));
    }

private:
    static std::int64_t numberWithin(std::string_view word, std::int64_t least, std::uint64_t most);

    std::vector<std::pair<std::string, std::string>> _given;
    std::vector<std::string> _arguments;
};

// A whole main function. Answers --help, and otherwise gives the status that `run` returns. An exception is printed
// under the program's name and gives 1, a UsageError 2.
int runMain(const Usage& usage, int argc, char** argv, const std::function<int(const Options&)>& run);

}  // namespace platform
