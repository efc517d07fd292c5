#include "ui/parts/ResourceItemsPanel.h"

#include <algorithm>

#include "platform/scene/Fields.h"

namespace ui {

using platform::Picture;

BOOST_DESCRIBE_STRUCT(ResourceItem, (framework::UIViewBase), (resourceIconImage, resourceAmountText, badgeIcon))
const platform::Type& typeOf(const ResourceItem*) { return platform::record<ResourceItem>("ResourceItem"); }

BOOST_DESCRIBE_STRUCT(ResourceItemsPanel, (framework::UIPanelView),
                      (panelItemPrefab, panelItemConteiner, iconNativeSize))
const platform::Type& typeOf(const ResourceItemsPanel*) {
    return platform::record<ResourceItemsPanel>("ResourceItemsPanel");
}

void ResourceItem::setup(std::string resourceID, const Picture* icon, int amount, bool useNativeIconSize) {
    _useNativeIconSize = useNativeIconSize;
    setID(std::move(resourceID));
    setIcon(icon);
    setResourceAmount(amount);
}

void ResourceItem::setIcon(const Picture* icon) { showPicture(*resourceIconImage, icon, _useNativeIconSize); }

void ResourceItem::setResourceAmount(int amount) {
    resourceAmountText->object().setActive(amount > 0);
    if (badgeIcon) badgeIcon->object().setActive(amount > 0);
    resourceAmountText->text = '+' + std::to_string(std::max(amount, 0));
}

void ResourceItem::setBadgeImage(const Picture* badge) {
    if (badgeIcon) badgeIcon->picture = badge;
}

ResourceItem& ResourceItemsPanel::addPanelItem(std::string resourceID, const Picture* icon, int amount,
                                               const Picture* badgeIcon) {
    ResourceItem& item = *panelItemPrefab.create(*panelItemConteiner).get<ResourceItem>();
    item.setup(std::move(resourceID), icon, amount, iconNativeSize);
    item.setBadgeImage(badgeIcon);
    _panelItems.emplace_back(&item);
    return item;
}

void ResourceItemsPanel::resetAllItems() {
    for (const auto& item : std::exchange(_panelItems, {})) item->object().destroy();
}

void ResourceItemsPanel::removePanelItem(std::string_view resourceID) {
    if (ResourceItem* item = getPanelItem(resourceID)) item->object().destroy();
    std::erase_if(_panelItems, [](const auto& item) { return !item; });
}

ResourceItem* ResourceItemsPanel::getPanelItem(std::string_view resourceID) const {
    for (const auto& item : _panelItems)
        if (item->productItemID() == resourceID) return item.get();
    return nullptr;
}

void ResourceItemsPanel::setResourceItemIcon(std::string_view resourceID, const Picture* icon) {
    if (ResourceItem* item = getPanelItem(resourceID)) item->setIcon(icon);
}

void ResourceItemsPanel::setResourceItemAmount(std::string_view resourceID, int amount) {
    if (ResourceItem* item = getPanelItem(resourceID)) item->setResourceAmount(amount);
}

void showPicture(platform::Image& image, const Picture* picture, bool useNativeSize) {
    image.picture = picture;
    image.object().setActive(picture != nullptr);
    if (picture && useNativeSize) image.setNativeSize();
}

}  // namespace ui
