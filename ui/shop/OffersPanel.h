#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/view/UIPopupView.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/ScrollView.h"
#include "ui/shop/OfferParts.h"

// The offers in the lobby: a strip of icons, and the folder that takes their place when there are too many.
namespace ui {

// An offer as the strip and the folder list it.
struct OfferItem {
    int offerId = 0;
    std::string offerName;
    const platform::Picture* offerImage = nullptr;
    bool timerVisible = false;
    OfferTime time;
};

class OffersPanelIcon : public platform::Component {
public:
    platform::Handle<OfferImage> offerIconImage;
    platform::Handle<OfferCountdown> timer;
    platform::Event<> offerIconClicked;

    void setup(const OfferItem& offer);
    int offerId() const { return _offerId; }

private:
    int _offerId = 0;
};

class OffersBundleFolderIcon : public platform::Component {
public:
    platform::Handle<platform::Label> offersCount;

    void setOffersCount(int count) { offersCount->text = std::to_string(count); }
};

// The strip at the lobby's side. An index that is no slot's is passed over.
class OffersPanel : public framework::UIPanelView {
public:
    platform::OptionalHandle<OffersBundleFolderIcon> bundleFolderIcon;
    std::vector<platform::Handle<OffersPanelIcon>> panelIcons;
    platform::Event<int> offerItemClicked;  // the offer's id
    platform::Event<> bundleFolderIconClicked;

    void setupOfferItem(int iconIndex, const OfferItem& offer);
    void updateIconLeftTime(int iconIndex, const OfferTime& time);
    void removeOfferIconByIndex(int iconIndex);
    void removeAllOffersIcons();  // the folder too

    void addBundleFolderIcon(int offersCount);
    void updateOffersFolderCount(int offersCount);
    void removeBundleFolderIcon();
    bool isFolder() const { return bundleFolderIcon && bundleFolderIcon->object().isActive(); }

    int getOfferIconIndexById(int id) const;                                    // -1 for an offer without a slot
    const std::map<int, int>& offersIconsIds() const { return _offerIconIds; }  // by slot

protected:
    void initialize() override;

private:
    OffersPanelIcon* slot(int iconIndex) const;

    std::map<int, int> _offerIconIds;
};

// A row of the folder: an icon with the offer's name beside it.
class OffersBundleFolderPopupItem : public platform::Component {
public:
    platform::Handle<OffersPanelIcon> icon;
    platform::Handle<platform::Label> offerName;

    void setup(const OfferItem& offer);
};

class OffersBundleFolderPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> popupTitle;
    platform::Template itemPrefab;
    platform::Handle<platform::Object> itemsAnchor;
    platform::Handle<platform::ScrollView> scrollRect;
    platform::Event<int> offerIconClicked;  // the offer's id
    platform::Event<> closeButtonClicked;

    void setTitle(std::string title);
    void addOfferItem(const OfferItem& offer);
    void updateOfferTimer(int offerId, const OfferTime& time);
    void removeOfferItem(int offerId);
    void removeAllOfferItems();
    void resetScroller() { scrollRect->setPosition({0, 1}); }

private:
    std::vector<platform::Handle<OffersBundleFolderPopupItem>> _items;
};

const platform::Type& typeOf(const OffersPanelIcon*);
const platform::Type& typeOf(const OffersBundleFolderIcon*);
const platform::Type& typeOf(const OffersPanel*);
const platform::Type& typeOf(const OffersBundleFolderPopupItem*);
const platform::Type& typeOf(const OffersBundleFolderPopup*);

}  // namespace ui
