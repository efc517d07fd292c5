#include "platform/input/Input.h"

#include <SDL.h>
#include <algorithm>

#include "platform/scene/World.h"

namespace platform {

namespace {

constexpr std::int64_t mouse = -1;

// Where a point of the window lies on the screen; SDL counts from the upper left corner.
Vec2 onScreen(std::uint32_t windowId, float x, float y, Vec2 screen) {
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
    if (width <= 0 || height <= 0) return {x, screen.y - y};
    return {x / float(width) * screen.x, (1 - y / float(height)) * screen.y};
}

// On a keyboard with other letters a key stands for the Latin one in its place, so that Ctrl and C copies there too.
Key keyOf(const SDL_Keysym& key) {
    if (key.sym == SDLK_AC_BACK) return Key::Escape;
    bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return Key(isLetter && key.sym > 0x7F ? 'a' + (key.scancode - SDL_SCANCODE_A) : key.sym);
}

}  // namespace

void Input::created() {
    world().input.connect(*this, [this] { beginFrame(); });
    world().paused.connect(*this, [this](bool isPaused) {
        if (isPaused) cancel();
    });
}

void Input::take(const SDL_Event& event) {
    Vec2 screen = world().screen;
    // A mouse that SDL passes off as a finger, or a finger as a mouse, counts once.
    auto finger = [&](Touch::Phase phase) {
        if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return;
        take(Touch{event.tfinger.fingerId, phase, Vec2{event.tfinger.x, 1 - event.tfinger.y} * screen});
    };
    auto button = [&](Touch::Phase phase) {
        if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
            take(Touch{mouse, phase,
                       onScreen(event.button.windowID, float(event.button.x), float(event.button.y), screen)});
    };
    switch (event.type) {
        case SDL_FINGERDOWN: return finger(Touch::Phase::Began);
        case SDL_FINGERMOTION: return finger(Touch::Phase::Moved);
        case SDL_FINGERUP: return finger(Touch::Phase::Ended);
        case SDL_MOUSEBUTTONDOWN: return button(Touch::Phase::Began);
        case SDL_MOUSEBUTTONUP: return button(Touch::Phase::Ended);
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK && event.motion.which != SDL_TOUCH_MOUSEID)
                take(Touch{mouse, Touch::Phase::Moved,
                           onScreen(event.motion.windowID, float(event.motion.x), float(event.motion.y), screen)});
            return;
        case SDL_KEYDOWN:
        case SDL_KEYUP: {
            const SDL_Keysym& key = event.key.keysym;
            KeyPress press{keyOf(key), (key.mod & KMOD_CTRL) != 0, (key.mod & KMOD_SHIFT) != 0};
            _coming.push_back(KeyChange{press, event.type == SDL_KEYDOWN});
            _isCommand = press.withControl && !(key.mod & KMOD_ALT);  // with both, some keyboards have more letters
            return;
        }
        case SDL_TEXTINPUT:
            if (!_isCommand) type(event.text.text);
            return;
        case SDL_MOUSEWHEEL:
            _coming.push_back(
                Wheel{onScreen(event.wheel.windowID, float(event.wheel.mouseX), float(event.wheel.mouseY), screen),
                      {float(event.wheel.x), float(event.wheel.y)}});
            return;
        default: return;
    }
}

void Input::take(const Touch& touch) { _coming.push_back(touch); }

void Input::take(Key key, bool isDown) { _coming.push_back(KeyChange{{key}, isDown}); }

void Input::type(std::string text) { _coming.push_back(std::move(text)); }

void Input::setTyping(bool isTyping, Rect where) {
    _isTyping = isTyping;
    if (!isTyping) return SDL_StopTextInput();
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetKeyboardFocus()) SDL_GetWindowSize(window, &width, &height);
    Vec2 scale{float(width) / world().screen.x, float(height) / world().screen.y};
    SDL_Rect area{int(where.x * scale.x), height - int(where.top() * scale.y), int(where.width * scale.x),
                  int(where.height * scale.y)};
    SDL_SetTextInputRect(&area);
    SDL_StartTextInput();
}

void Input::cancel() { _coming.emplace_back(std::in_place_type<Cancel>); }

void Input::beginFrame() {
    std::erase_if(_touches, [](const Touch& touch) { return touch.isOver(); });
    for (Touch& touch : _touches) touch.phase = Touch::Phase::Resting;
    for (KeyState& key : _keys) key.isPressed = key.isReleased = false;

    std::swap(_coming, _arrived);  // listeners may send more, for the next frame
    for (const auto& one : _arrived) std::visit([this](const auto& it) { change(it); }, one);
    _arrived.clear();
}

void Input::change(Touch touch) {
    auto known = std::find_if(_touches.begin(), _touches.end(),
                              [&](const Touch& other) { return other.finger == touch.finger && !other.isOver(); });
    if (touch.phase == Touch::Phase::Began) {
        if (known != _touches.end()) return;
        touch.isOnInterface = isInterfaceAt && isInterfaceAt(touch.position);
        _touches.push_back(touch);
    } else {
        if (known == _touches.end()) return;
        touch.isOnInterface = known->isOnInterface;
        // A touch that began in this frame has just begun, however far it has come since.
        bool isNew = known->phase == Touch::Phase::Began && !touch.isOver();
        *known = touch;
        if (isNew) known->phase = Touch::Phase::Began;
    }
    touched.raise(touch);
}

void Input::change(const KeyChange& change) {
    Key key = change.press.key;
    auto known = std::find_if(_keys.begin(), _keys.end(), [&](const KeyState& state) { return state.key == key; });
    if (known == _keys.end()) known = _keys.insert(known, KeyState{key});
    if (change.isDown && !known->isHeld) known->isSwallowed = _isTyping;
    if (known->isHeld != change.isDown) (change.isDown ? known->isPressed : known->isReleased) = true;
    known->isHeld = change.isDown;
    if (change.isDown) pressed.raise(change.press);
}

void Input::change(Cancel) {
    for (Touch touch : std::vector(_touches)) {
        touch.phase = Touch::Phase::Cancelled;
        change(touch);
    }
    for (const KeyState& key : std::vector(_keys))
        if (key.isHeld) change(KeyChange{{key.key}, false});
}

void Input::swallow(Key key) {
    for (KeyState& state : _keys)
        if (state.key == key) state.isSwallowed = true;
}

Input::KeyState Input::find(Key key) const {
    for (const KeyState& state : _keys)
        if (state.key == key && !state.isSwallowed) return state;
    return {};
}

}  // namespace platform
