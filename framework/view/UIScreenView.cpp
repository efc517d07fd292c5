#include "framework/view/UIScreenView.h"

#include <stdexcept>
#include <utility>

#include "platform/scene/Fields.h"

namespace framework {

const platform::Type& typeOf(const UIWindowView*) { return platform::record<UIWindowView>("UIWindowView"); }
const platform::Type& typeOf(const UIPanelView*) { return platform::record<UIPanelView>("UIPanelView"); }

// Whoever hears that it comes may send it away again, and the other way round: the last word counts.
void UIScreenView::show() {
    makeWhole();
    _isWanted = true;
    onShowing();
    showing.raise();
    if (_isWanted) handlingShow();
}

void UIScreenView::handlingShow() {
    if (_isShowed) return;
    _isShowed = true;
    setVisible(true);
    onShowed();
    showed.raise();
}

void UIScreenView::hide() {
    _isWanted = false;
    onHiding();
    hiding.raise();
    if (!_isWanted) handlingHiding();
}

void UIScreenView::handlingHiding() {
    _isShowed = false;
    setVisible(false);
    onHided();
    hided.raise();
}

void UIScreenView::makeWhole() {
    if (std::exchange(_isWhole, true)) return;
    object().complete();
    if (isVisible()) return;  // then it waits for its parent
    setVisible(true);
    setVisible(false);
}

void UIScreenView::initialize() {
    UIViewBase::initialize();
    // Shown through one of them, the other would know nothing of it.
    if (object().get<UIScreenView>() != this) throw std::logic_error(object().path() + " has two views");
    if (hideOnInitialize && !_isShowed) setVisible(false);
}

void UIPanelView::initialize() {
    hideOnInitialize = false;
    UIScreenView::initialize();
}

}  // namespace framework
