#pragma once

#include <string>

#include "ui/base/MediatorBase.h"
#include "ui/social/InboxMessagesPopup.h"

namespace ui {

// Lists the gifts that friends have sent, and accepts them one by one. A gift that is on its way when the inbox is
// closed arrives all the same.
class InboxMessagesPopupMediator : public PopupViewMediator<InboxMessagesPopup> {
public:
    InboxMessagesPopupMediator(const UIContext& context, InboxMessagesPopup& view);

private:
    void subscribe() override;
    void onShowing() override { setupView(); }

    void setupView();
    void accept(const std::string& giftId);
    void onAccepted(const app::Gift& gift);
    void takeOut(const app::Gift& gift);
    void enableAcceptButton(const app::Gift& gift);
    void connect();

    MessagesPanel& messagesPanel() const { return *view.inboxContentPanel->messagesPanel; }
};

}  // namespace ui
