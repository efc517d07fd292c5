/*
 * Sorts the words of a command line into given options and plain arguments, checks both against a
 * usage, and converts values only when they are asked for. runMain builds the Options inside its
 * try block and hands them to the program, so a bad word ends with the same status whether the
 * sorting or a later lookup refuses it.
 */
#include "platform/data/Options.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <sstream>

#include "platform/data/Number.h"

namespace platform {
namespace {

std::string signature(const Option& option) {
    return option.value.empty() ? option.name : option.name + ' ' + option.value;
}

// Walks the names of the pattern beside the arguments. With "FILE [SIZE]", no word fails on FILE,
// one word passes because SIZE has a bracket, and a third is too much unless the pattern has dots.
void checkCount(const std::vector<std::string>& arguments, const std::string& pattern) {
    std::istringstream names(pattern);
    std::size_t count = 0;
    for (std::string name; names >> name; ++count)
        if (count >= arguments.size() && !name.starts_with('[')) throw UsageError(name + " is missing");
    if (arguments.size() > count && pattern.find("...") == pattern.npos)
        throw UsageError(arguments[count] + " is too much");
}

}  // namespace

std::string Usage::help() const {
    std::string text = "usage: " + name;
    if (!options.empty()) text += " [OPTIONS]";
    if (!arguments.empty()) text += ' ' + arguments;
    text += '\n';
    if (!purpose.empty()) text += purpose + '\n';

    std::size_t width = 0;
    for (const Option& option : options) width = std::max(width, signature(option).size());
    for (const Option& option : options) {
        const std::string left = signature(option);
        // The width is the largest signature, so the subtraction can't wrap below zero.
        text += "  " + left + std::string(width - left.size() + 2, ' ') + option.help + '\n';
    }
    return text;
}

Options::Options(const Usage& usage, const std::vector<std::string>& words) {
    for (auto word = words.begin(); word != words.end(); ++word) {
        // A lone "-" is an argument, but "-5" is looked up as an option.
        if (!word->starts_with('-') || word->size() == 1) {
            _arguments.push_back(*word);
            continue;
        }
        const auto option = std::ranges::find(usage.options, *word, &Option::name);
        if (option == usage.options.end()) throw UsageError("there is no option " + *word);
        const bool isFlag = option->value.empty();
        // Steps onto the value, which may itself begin with "-": "--seed -5" gives "-5". A flag
        // doesn't advance.
        if (!isFlag && (++word == words.end() || word->empty())) throw UsageError(option->name + " needs a value");
        // A flag is stored with an empty text, which is enough for `has` to find it.
        _given.emplace_back(option->name, isFlag ? "" : *word);
    }
    checkCount(_arguments, usage.arguments);
}

std::optional<std::string> Options::text(std::string_view option) const {
    const std::vector<std::string> all = texts(option);
    return all.empty() ? std::nullopt : std::optional(all.back());
}

std::vector<std::string> Options::texts(std::string_view option) const {
    std::vector<std::string> values;
    for (const auto& [name, value] : _given)
        if (name == option) values.push_back(value);
    return values;
}

std::optional<std::chrono::system_clock::time_point> Options::date(std::string_view option) const {
    const std::optional<std::string> date = text(option);
    if (!date) return {};
    // The format sets no seconds, so they stay at this zero.
    std::tm parts{};
    const char* end = strptime(date->c_str(), "%Y-%m-%dT%H:%M", &parts);
    // Text left over after the minutes is refused too.
    if (!end || *end) throw UsageError(*date + " is no date like 2026-05-01T08:30");
    return std::chrono::system_clock::from_time_t(timegm(&parts));
}

std::optional<std::string> Options::textAt(std::size_t argument) const {
    return argument < _arguments.size() ? std::optional(_arguments[argument]) : std::nullopt;
}

std::int64_t Options::numberWithin(std::string_view word, std::int64_t least, std::uint64_t most) {
    const auto number = parseNumber<std::int64_t>(word);
    if (!number) throw UsageError(std::string(word) + " is no number");
    if (*number < least) throw UsageError(std::string(word) + " is less than " + std::to_string(least));
    // A plain comparison would turn -1 into a huge unsigned number and refuse it even where
    // `least` allows it.
    if (std::cmp_greater(*number, most)) throw UsageError(std::string(word) + " is more than " + std::to_string(most));
    return *number;
}

int runMain(const Usage& usage, int argc, char** argv, const std::function<int(const Options&)>& run) {
    const std::vector<std::string> words(argv + 1, argv + argc);
    // Looked for before any sorting, so help is printed even if other words are wrong.
    if (std::ranges::find(words, "--help") != words.end()) {
        std::fputs(usage.help().c_str(), stdout);
        return 0;
    }
    // UsageError must be caught first, as it is a std::exception too and would otherwise give 1.
    try {
        return run(Options(usage, words));
    } catch (const UsageError& error) {
        std::fprintf(stderr, "%s: %s (--help tells the options)\n", usage.name.c_str(), error.what());
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", usage.name.c_str(), error.what());
        return 1;
    }
}

}  // namespace platform
