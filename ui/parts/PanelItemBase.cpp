#include "ui/parts/PanelItemBase.h"

#include "app/core/LocalizationService.h"

namespace ui {

void PanelItemBase::setup(const platform::Picture* avatarIcon, std::string nameString, std::string itemId) {
    setAvatar(avatarIcon);
    setName(std::move(nameString));
    setId(std::move(itemId));
}

void PanelItemBase::setName(std::string nameString) {
    nameText->style.font = app::LocalizationService::isSupportedName(nameString) ? font : defaultFont;
    nameText->text = std::move(nameString);
}

}  // namespace ui
