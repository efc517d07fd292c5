#include "tools/desks/small/RtlNames.h"

#include <algorithm>

#include "platform/data/Utf8.h"
#include "platform/scene/Fields.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(rtlnames, (), (nametext))
// In a document a component's name begins with a capital.
const platform::Type& typeOf(const rtlnames*) { return platform::record<rtlnames>("RtlNames"); }

namespace {

std::string reversed(std::string text) {
    std::string result;
    while (!text.empty()) {
        const std::size_t last = platform::characterBefore(text, text.size());
        result += text.substr(last);
        text.resize(last);
    }
    return result;
}

}  // namespace

rtlnames::rtlnames()
    : _names{"دعوة", "sdf", "про", "авт", "fgh", "جرفاس"},
      _namesD{{"دعوة", true}, {"sdf", false}, {"fgh", false}, {"جرفاس", true}} {
    std::ranges::sort(_names);
    std::ranges::sort(_namesD);
}

std::string rtlnames::getName(std::size_t idx, bool isRTL) const {
    const std::string& name = _names[std::min(idx, _names.size() - 1)];
    return isRTL ? reversed(name) : name;
}

std::string rtlnames::getNameRTL(std::size_t idx) const {
    const FriendNames& entry = _namesD[std::min(idx, _namesD.size() - 1)];
    return entry.isRTL ? reversed(entry.name) : entry.name;
}

void rtlnames::started() {
    std::string all, flagged;
    for (std::size_t i = 0; i < _names.size(); ++i) {
        all += getName(i, true) + '\n';
        flagged += getNameRTL(i) + '\n';
    }
    nametext->text = all + "\n\n\n" + flagged;
}

}  // namespace tools
