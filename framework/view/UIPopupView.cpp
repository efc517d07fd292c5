#include "framework/view/UIPopupView.h"

#include "platform/animation/ClipPlayer.h"
#include "platform/scene/Fields.h"

namespace framework {

const platform::Type& typeOf(const UIPopupView*) { return platform::record<UIPopupView>("UIPopupView"); }

namespace {

float length(const UIPopupView& popup, const char* clip) {
    auto* player = popup.object().get<platform::ClipPlayer>();
    return player ? player->length(clip) : 0;
}

float play(const UIPopupView& popup, const char* clip) {
    float seconds = length(popup, clip);
    if (seconds > 0) popup.object().get<platform::ClipPlayer>()->play(clip);
    return seconds;
}

}  // namespace

float UIPopupView::playOpenAnimation() { return play(*this, "open"); }
float UIPopupView::playCloseAnimation() { return play(*this, "close"); }
float UIPopupView::getOpenClipLength() const { return length(*this, "open"); }
float UIPopupView::getCloseClipLength() const { return length(*this, "close"); }

void UIPopupView::stopAnimation() {
    if (auto* player = object().get<platform::ClipPlayer>()) {
        player->stop();
        player->rewind();
    }
}

}  // namespace framework
