/*
 * Puts cells and counts into words and turns typed text into numbers and paths. A count outside
 * its limits, an empty path or a file that can't be read or written throws a Refusal, which skips
 * the rest of the caller's action. Callers that parse first therefore leave the level as it was.
 */
#include "tools/leveltool/editors/Outcome.h"

#include <algorithm>
#include <cstdlib>

#include "platform/data/Number.h"
#include "platform/data/Resources.h"
#include "platform/data/Trim.h"

namespace tools {

std::string cellText(engine::PVector2 cell) {
    return '[' + std::to_string(cell.i) + ", " + std::to_string(cell.j) + ']';
}

std::string countText(std::size_t count, std::string_view noun) {
    return std::to_string(count) + ' ' + std::string(noun) + (count == 1 ? "" : "s");
}

Outcome both(Outcome first, const Outcome& second) {
    if (!first.empty() && !second.empty()) first += ". ";
    return first + second;
}

int parseCount(std::string_view text, int least, int most) {
    const auto number = platform::parseNumber<int>(platform::trimmed(text));
    if (!number || *number < least || *number > most)
        throw Refusal('"' + std::string(text) + "\" is refused: here goes a whole number from " +
                      std::to_string(least) + " to " + std::to_string(most));
    return *number;
}

// Blanks alone give 0 without a look at `most`; anything else goes through parseCount, so "-1" is
// refused.
int parseInt(std::string_view text, int most) {
    return platform::trimmed(text).empty() ? 0 : parseCount(text, 0, most);
}

float parseFloat(std::string_view text) {
    return platform::trimmed(text).empty() ? 0 : platform::fromJson<float>(text);
}

std::filesystem::path validPath(std::string_view typed) {
    std::string path(platform::trimmed(typed));
    if (path.empty()) throw Refusal("The path is empty");
    // Goes before the test for "~/", so that a home path typed with backslashes is found too.
    std::ranges::replace(path, '\\', '/');
    const char* home = std::getenv("HOME");
    if (home && (path == "~" || path.starts_with("~/"))) path.replace(0, 1, home);
    // A relative path starts from the current directory. ".." is resolved by the text alone, so
    // links on the disk are not followed.
    return std::filesystem::absolute(path).lexically_normal();
}

std::string loadFile(const std::filesystem::path& file) {
    std::optional<std::string> text = platform::readFile(file);
    if (!text) throw Refusal(file.string() + " can't be read");
    return std::move(*text);
}

void saveFile(const std::filesystem::path& file, std::string_view text) {
    if (!file.has_filename() || !platform::writeFile(file, text)) throw Refusal(file.string() + " can't be written");
}

}  // namespace tools
