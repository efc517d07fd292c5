#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "app/models/Records.h"
#include "framework/view/UIPopupView.h"
#include "ui/parts/PanelBase.h"

namespace ui {

enum class InboxPanelType : std::int32_t { None, MessagesPanel, NoMessagesPanel, NoConnectionPanel };

// A gift and who sent it. Its id is the gift's, in decimal.
class MessagesPanelItem : public PanelItemBase {
public:
    using PanelItemBase::setup;
    void setup(const app::Gift& gift) { setup(gift.sender->photo, gift.sender->name, std::to_string(gift.id)); }
};

// The gifts that wait.
class MessagesPanel : public PanelBase {
public:
    MessagesPanel() : PanelBase(216) {}

    platform::Event<std::string> acceptButtonClicked;

    void setData(std::vector<app::Gift>& gifts);  // that very list, until `resetAllItems`
    void resetAllItems() override;
    using PanelBase::addPanelItem;
    void removePanelItem(std::string_view giftId) override;  // takes the gift out of the list that was given
    std::size_t getNumberOfCells() const override { return _data ? _data->size() : 0; }

private:
    void bind(PanelItemBase& row, std::size_t dataIndex) override;
    void onItemClicked(const std::string& giftId) override { acceptButtonClicked.raise(giftId); }

    std::vector<app::Gift>* _data = nullptr;
};

// The gifts, or the reason why there are none.
class InboxContentPanel : public framework::UIPanelView {
public:
    platform::Handle<MessagesPanel> messagesPanel;
    platform::Handle<framework::UIPanelView> noMessagesPanel, noConnectionPanel;

    void setup(InboxPanelType type);
    InboxPanelType inboxPanelType() const { return _inboxPanelType; }

private:
    InboxPanelType _inboxPanelType = InboxPanelType::None;
};

// The document leads the events of its panels to those of the popup.
class InboxMessagesPopup : public framework::UIPopupView {
public:
    platform::Handle<InboxContentPanel> inboxContentPanel;
    platform::Event<> closeButtonClicked, faderButtonClicked, connectButtonClicked;
    platform::Event<std::string> acceptButtonClicked;  // with a gift's id

    platform::Event<int> messagesCountChanged;  // a gift has gone: for the lobby's counter
};

const platform::Type& typeOf(const MessagesPanelItem*);
const platform::Type& typeOf(const MessagesPanel*);
const platform::Type& typeOf(const InboxContentPanel*);
const platform::Type& typeOf(const InboxMessagesPopup*);

}  // namespace ui
