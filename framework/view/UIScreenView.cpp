#include "framework/view/UIScreenView.h"

#include <stdexcept>

#include "platform/scene/Fields.h"

namespace framework {

const platform::Type& typeOf(const UIWindowView*) { return platform::record<UIWindowView>("UIWindowView"); }
const platform::Type& typeOf(const UIPanelView*) { return platform::record<UIPanelView>("UIPanelView"); }

// Whoever hears that it comes may send it away again, and the other way round: the last word counts.
void UIScreenView::show() {
    _isWanted = true;
    onShowing();
    if (_isWanted) handlingShow();
}

void UIScreenView::handlingShow() {
    if (_isShowed) return;
    _isShowed = true;  // first: switching the object on may create this view only now
    setVisible(true);
    onShowed();
}

void UIScreenView::hide() {
    _isWanted = false;
    onHiding();
    if (!_isWanted) handlingHiding();
}

void UIScreenView::handlingHiding() {
    _isShowed = false;
    setVisible(false);
    onHided();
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
