#include "framework/view/UIManager.h"

#include <algorithm>

#include "platform/scene/Fields.h"
#include "platform/ui/Element.h"

namespace framework {

BOOST_DESCRIBE_STRUCT(UIManager, (), (show, hide, hideCurrentPopup, hideCurrentPopups))
const platform::Type& typeOf(const UIManager*) { return platform::record<UIManager>("UIManager"); }

namespace {

template <class List>
bool contains(const List& list, const UIPopupView* popup) {
    return std::find(list.begin(), list.end(), popup) != list.end();
}

}  // namespace

void UIManager::initialize() {
    // What is on its way out would stay on the screen for ever.
    for (Closing& closing : std::exchange(_closing, {}))
        if (closing.popup) closing.popup->hide();
    _currentWindow = nullptr;
    _currentWindowPopups.clear();
    _previousPopups.clear();
    _commonPopups.clear();
}

void UIManager::show(const platform::Handle<UIViewBase>& view) {
    if (auto window = dynamic_cast<UIWindowView*>(view.get())) return showWindow(window);
    if (auto popup = dynamic_cast<UIPopupView*>(view.get())) return showPopup(popup, false);
    if (view) view->show();
}

void UIManager::hide(const platform::Handle<UIViewBase>& view) {
    if (auto window = dynamic_cast<UIWindowView*>(view.get())) return hideWindow(window);
    auto popup = dynamic_cast<UIPopupView*>(view.get());
    if (!popup) {
        if (view) view->hide();
    } else if (isClosing(popup)) {
        leaveLists(popup);
    } else {
        hidePopup(popup, popup->playCloseAnimation());
    }
}

void UIManager::showWindow(UIWindowView* window) {
    if (!window) return;
    UIWindowView* old = _currentWindow.get();
    _currentWindow = window;
    if (old) {
        closePopups();
        // Whoever heard of a popup's end may have gone back to the old window ...
        if (old == window || _currentWindow != old) old->hide();
    }
    // ... or on to another one.
    if (_currentWindow == window) window->show();
}

void UIManager::hideWindow(UIWindowView* window) {
    if (!window) return;
    closePopups();
    window->hide();
}

void UIManager::closePopups() {
    // The last popup to go brings the one before it back, so this also ends the history. Those whose close
    // clip still plays come first: they would bring an old popup back over the next window.
    for (forgetDestroyed(); !_closing.empty() || !_currentWindowPopups.empty(); forgetDestroyed())
        hidePopup(_closing.empty() ? _currentWindowPopups.back().get() : _closing.front().popup.get(), 0);
    _previousPopups.clear();
}

void UIManager::showPopup(UIPopupView* popup, bool isCommon) {
    if (!popup || isBlocked()) return;
    if (isClosing(popup)) {
        close(*popup);
        if (isBlocked()) return;
    }
    if (isCommon) {
        _commonPopups.push_back(popup);
        return popup->show();
    }
    forgetDestroyed();
    _currentWindowPopups.push_back(popup);
    std::erase(_previousPopups, popup);
    if (!popup->isModalPopup) {
        closeOthers(popup);
        // Whoever heard of an end may have opened another popup, and this one waits in the history by now.
        if (!contains(_currentWindowPopups, popup)) return;
    } else if (std::size_t count = _currentWindowPopups.size(); count > 1) {
        popup->object().setOrder(_currentWindowPopups[count - 2]->object().order() + 1);
    }
    popup->show();
}

void UIManager::closeOthers(const UIPopupView* popup) {
    for (std::size_t i = _currentWindowPopups.size(); i-- > 0;) {
        UIPopupView* other = i < _currentWindowPopups.size() ? _currentWindowPopups[i].get() : nullptr;
        if (!other || other == popup) continue;
        hide(other);
        if (!other->isModalPopup && !contains(_previousPopups, other) && !contains(_currentWindowPopups, other))
            _previousPopups.push_back(other);
    }
}

void UIManager::hidePopup(UIPopupView* popup, float delay) {
    if (!popup) return;
    leaveLists(popup);
    if (delay == 0) return hidePopup(popup);
    if (!isClosing(popup)) _closing.push_back({popup, world().time() + delay});
}

void UIManager::hidePopup(UIPopupView* popup) {
    if (!popup) return;
    close(*popup);
    openPrevious();
}

void UIManager::pushToPopupStack(UIPopupView* popup) { _previousPopups.push_back(popup); }

UIPopupView* UIManager::getCurrentPopup() const {
    for (auto popup = _currentWindowPopups.rbegin(); popup != _currentWindowPopups.rend(); ++popup)
        if (*popup) return popup->get();
    return nullptr;
}

void UIManager::hideCurrentPopups() {
    while (hasOpenedPopups()) hideCurrentPopup();
}

void UIManager::update() {
    auto isDue = [&](const Closing& closing) { return closing.time <= world().time(); };
    for (;;) {
        forgetDestroyed();
        auto due = std::find_if(_closing.begin(), _closing.end(), isDue);
        if (due == _closing.end()) return;
        hidePopup(due->popup.get());
    }
}

// A popup's clips fade its darkness as well. It stays while one popup gives way to the one below it, or the map would
// flash up between the two.
void UIManager::lateUpdate() {
    const auto keepDark = [](const UIPopupView& popup) {
        if (const platform::Object* fader = popup.object().child("Fader")) fader->get<platform::Element>()->opacity = 1;
    };
    for (const auto& popup : _currentWindowPopups)
        if (popup && popup->isOpenedFromHistroy) keepDark(*popup);
    if (_previousPopups.empty() || !_currentWindowPopups.empty()) return;
    for (const Closing& closing : _closing)
        if (closing.popup) keepDark(*closing.popup);
}

bool UIManager::isBlocked() const {
    const UIPopupView* top = getCurrentPopup();
    return top && top->isBlocker;
}

bool UIManager::isClosing(const UIPopupView* popup) const {
    return std::any_of(_closing.begin(), _closing.end(),
                       [&](const Closing& closing) { return closing.popup == popup; });
}

void UIManager::leaveLists(const UIPopupView* popup) {
    for (Popups* popups : {&_currentWindowPopups, &_commonPopups})
        if (auto found = std::find(popups->begin(), popups->end(), popup); found != popups->end()) popups->erase(found);
}

// Takes a popup off the screen, and leaves the history alone.
void UIManager::close(UIPopupView& popup) {
    std::erase(_currentWindowPopups, &popup);
    std::erase(_commonPopups, &popup);
    std::erase_if(_closing, [&](const Closing& closing) { return closing.popup == &popup; });
    popup.setPreviousPopup(nullptr);
    popup.isOpenedFromHistroy = false;
    popup.hide();
}

void UIManager::openPrevious() {
    forgetDestroyed();
    if (_previousPopups.empty() || !_currentWindowPopups.empty()) return;
    UIPopupView* popup = _previousPopups.back().get();
    if (isClosing(popup)) {
        // It comes back before its close clip has ended.
        close(*popup);
        return openPrevious();
    }
    _previousPopups.pop_back();
    popup->isOpenedFromHistroy = true;
    show(popup);
}

void UIManager::forgetDestroyed() {
    for (Popups* popups : {&_currentWindowPopups, &_previousPopups, &_commonPopups})
        std::erase_if(*popups, [](const auto& popup) { return !popup; });
    std::erase_if(_closing, [](const Closing& closing) { return !closing.popup; });
}

std::vector<UIPopupView*> UIManager::present(const Popups& popups) {
    std::vector<UIPopupView*> present;
    for (const auto& popup : popups)
        if (popup) present.push_back(popup.get());
    return present;
}

}  // namespace framework
