#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/scene/Component.h"

namespace platform {

// The texts of the game by their keys, in the language that the player chose. A component of the root.
//
// A table is CSV text: its first line names the languages ("Key,English,Russian"), every other line gives
// a key and its texts. The shipped table has the texts that an imported one lacks, and a text that is not
// there in the player's language comes in the first language of its table.
class Localization : public Component {
public:
    // Without a shipped table there are no texts until one is imported. Throws when it is no table.
    explicit Localization(std::string_view shipped = {});

    // Empty for an unknown key. It stays where it is until the next import.
    const std::string& text(std::string_view key) const;

    // By its name. What the player chose is remembered; until then it is the device's, if a table knows that.
    const std::string& language() const { return _language; }
    void setLanguage(std::string name);
    std::vector<std::string> languages() const;

    // Takes a table in place of the one that was imported before. Gives the reason when the text is no
    // table; then everything stays as it was.
    std::string import(std::string_view csv);

    // The texts are others now.
    Event<> changed;

    // By name or by code: "Arabic", "he", "fa-IR".
    static bool isRightToLeft(std::string_view language);

protected:
    void created() override;

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    struct Table {
        std::vector<std::string> languages;
        std::unordered_map<std::string, std::vector<std::string>, Hash, std::equal_to<>> texts;
    };
    static Table read(std::string_view csv);

    void choose();

    Table _tables[2];  // imported, shipped
    std::string _language;
    std::string _ofDevice;
    bool _isChosen = false;
};

}  // namespace platform
