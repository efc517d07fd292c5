#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "framework/view/UIScreenView.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

namespace ui {

// Something that is given or sold: its picture, and "+3" on a badge.
class ResourceItem : public framework::UIViewBase {
public:
    platform::Handle<platform::Image> resourceIconImage;
    platform::Handle<platform::Label> resourceAmountText;
    platform::OptionalHandle<platform::Image> badgeIcon;

    void setup(std::string resourceID, const platform::Picture* icon, int amount, bool useNativeIconSize);
    void setID(std::string resourceID) { _resourceItemID = std::move(resourceID); }
    void setIcon(const platform::Picture* icon);
    void setResourceAmount(int amount);  // up to 0 neither number nor badge is seen
    void setBadgeImage(const platform::Picture* badge);

    const std::string& productItemID() const { return _resourceItemID; }

private:
    std::string _resourceItemID;
    bool _useNativeIconSize = false;
};

// A short row of such items, which does not scroll. An id that no item has is passed over.
class ResourceItemsPanel : public framework::UIPanelView {
public:
    platform::Template panelItemPrefab;
    platform::Handle<platform::Object> panelItemConteiner;
    bool iconNativeSize = true;

    ResourceItem& addPanelItem(std::string resourceID, const platform::Picture* icon, int amount,
                               const platform::Picture* badgeIcon);
    void resetAllItems();
    void removePanelItem(std::string_view resourceID);

    ResourceItem* getPanelItem(std::string_view resourceID) const;  // the first
    void setResourceItemIcon(std::string_view resourceID, const platform::Picture* icon);
    void setResourceItemAmount(std::string_view resourceID, int amount);

private:
    std::vector<platform::Handle<ResourceItem>> _panelItems;
};

// Shows a picture. An image without one would be a white box, so it is switched off.
void showPicture(platform::Image& image, const platform::Picture* picture, bool useNativeSize = false);

const platform::Type& typeOf(const ResourceItem*);
const platform::Type& typeOf(const ResourceItemsPanel*);

}  // namespace ui
