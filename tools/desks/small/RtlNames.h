#pragma once

#include <compare>
#include <cstddef>
#include <string>
#include <vector>

#include "platform/ui/Label.h"

namespace tools {

// Ordered by its name, by code points: Latin, Cyrillic, Arabic.
struct FriendNames {
    std::string name;
    bool isRTL = false;

    std::strong_ordering operator<=>(const FriendNames&) const = default;
};

// Shows sample names reversed, for whoever works on friends' names that are written from right to left. A label lays
// Arabic out rightly by itself, so the reversed ones read backwards.
class rtlnames : public platform::Component {
public:
    platform::Handle<platform::Label> nametext;

    rtlnames();

    // An index past the end gives the last name.
    std::string getName(std::size_t idx, bool isRTL) const;
    std::string getNameRTL(std::size_t idx) const;

protected:
    void started() override;

private:
    std::vector<std::string> _names;
    std::vector<FriendNames> _namesD;
};
const platform::Type& typeOf(const rtlnames*);

}  // namespace tools
