#pragma once

#include <string>
#include <utility>

#include "platform/ui/Control.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

namespace ui {

// A row of a list of people: a photo, a name and one button. It serves one id after the other as its list scrolls.
class PanelItemBase : public platform::Component {
public:
    platform::Handle<platform::Image> avatarPhoto;
    platform::Handle<platform::Label> nameText;
    platform::Handle<platform::Button> button;
    std::string defaultFont = "text";  // for a name that the other can't write
    std::string font = "title";

    platform::Event<std::string> buttonClicked;  // with the row's id

    void setup(const platform::Picture* avatarIcon, std::string nameString, std::string itemId);
    void setAvatar(const platform::Picture* avatarIcon) { avatarPhoto->picture = avatarIcon; }
    void setName(std::string nameString);
    void setId(std::string itemId) { _itemId = std::move(itemId); }
    const std::string& itemId() const { return _itemId; }

    void onButtonClicked() { buttonClicked.raise(_itemId); }

private:
    std::string _itemId;
};
BOOST_DESCRIBE_STRUCT(PanelItemBase, (), (avatarPhoto, nameText, button, defaultFont, font, onButtonClicked))

}  // namespace ui
