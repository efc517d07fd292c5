#include "ui/social/InboxMessagesPopup.h"

#include <algorithm>

#include "platform/scene/Fields.h"

namespace ui {

using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(MessagesPanelItem, (PanelItemBase), ())
const Type& typeOf(const MessagesPanelItem*) { return record<MessagesPanelItem>("MessagesPanelItem"); }

BOOST_DESCRIBE_STRUCT(MessagesPanel, (PanelBase), (acceptButtonClicked))
const Type& typeOf(const MessagesPanel*) { return record<MessagesPanel>("MessagesPanel"); }

BOOST_DESCRIBE_STRUCT(InboxContentPanel, (framework::UIPanelView), (messagesPanel, noMessagesPanel, noConnectionPanel))
const Type& typeOf(const InboxContentPanel*) { return record<InboxContentPanel>("InboxContentPanel"); }

BOOST_DESCRIBE_STRUCT(InboxMessagesPopup, (framework::UIPopupView),
                      (inboxContentPanel, closeButtonClicked, faderButtonClicked, connectButtonClicked,
                       acceptButtonClicked))
const Type& typeOf(const InboxMessagesPopup*) { return record<InboxMessagesPopup>("InboxMessagesPopup"); }

void MessagesPanel::setData(std::vector<app::Gift>& gifts) {
    _data = &gifts;
    reload();
}

void MessagesPanel::resetAllItems() {
    _data = nullptr;
    reload();
}

void MessagesPanel::removePanelItem(std::string_view giftId) {
    if (!_data) return;
    const auto gift = std::ranges::find(*_data, giftId, [](const app::Gift& one) { return std::to_string(one.id); });
    if (gift != _data->end()) _data->erase(gift);
    reload();
}

void MessagesPanel::bind(PanelItemBase& row, std::size_t dataIndex) {
    dynamic_cast<MessagesPanelItem&>(row).setup(_data->at(dataIndex));
}

void InboxContentPanel::setup(InboxPanelType type) {
    _inboxPanelType = type;
    messagesPanel->setVisible(type == InboxPanelType::MessagesPanel);
    noMessagesPanel->setVisible(type == InboxPanelType::NoMessagesPanel);
    noConnectionPanel->setVisible(type == InboxPanelType::NoConnectionPanel);
}

}  // namespace ui
