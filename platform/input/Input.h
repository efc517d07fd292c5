#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "platform/scene/Component.h"
#include "platform/scene/Geometry.h"

union SDL_Event;

namespace platform {

class TouchBox;

// A finger on the screen. The mouse, while its left button is down, is a finger like any other.
struct Touch {
    enum class Phase { Began, Moved, Resting, Ended, Cancelled };

    std::int64_t finger = 0;
    Phase phase = Phase::Began;
    Vec2 position;               // in pixels from the lower left corner
    bool isOnInterface = false;  // began there

    bool isOver() const { return phase == Phase::Ended || phase == Phase::Cancelled; }
    bool operator==(const Touch&) const = default;
};

// A key by the sign on it; others as SDL numbers them. A phone's back key is Escape.
enum class Key : std::int32_t {
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Escape = 27,
    Space = 32,
    Delete = 127,
    Home = 0x4000004A,
    End = 0x4000004D,
    Right = 0x4000004F,
    Left = 0x40000050,
    Down = 0x40000051,
    Up = 0x40000052,
    LeftControl = 0x400000E0,
    RightControl = 0x400000E4,
};

struct KeyPress {
    Key key;
    bool withControl = false;
    bool withShift = false;
};

// Touches and keys. It is a component of the root: it takes what the window tells whenever that comes,
// and hands it out at the beginning of the next frame.
class Input : public Component {
public:
    void take(const SDL_Event& event);
    void take(const Touch& touch);
    void take(Key key, bool isDown);
    void type(std::string text);
    void cancel();  // lets go of whatever is down: the player has gone elsewhere

    // Every change of a touch, one after the other.
    Event<const Touch&> touched;
    // Asked where a touch begins: whether the interface lies there.
    std::function<bool(Vec2)> isInterfaceAt;
    // The mouse's wheel: where the mouse is, and by how many notches it turned to the right and upwards.
    Event<Vec2, Vec2> wheeled;

    // For text editing: what is typed, and the keys, with auto-repeat.
    Event<const std::string&> typed;
    Event<const KeyPress&> pressed;
    // Shows a phone's keyboard while it is needed. It keeps clear of where the text stands on the screen.
    void setTyping(bool isTyping, Rect where = {});

    // As they are in this frame. A touch that ended in this frame is still listed.
    std::span<const Touch> touches() const { return _touches; }
    // A key that goes down while a text is typed belongs to that text, and nobody else hears of it: Escape ends the
    // typing and leaves the popup around it open.
    bool isPressed(Key key) const { return find(key).isPressed; }  // went down in this frame
    bool isHeld(Key key) const { return find(key).isHeld; }
    bool isReleased(Key key) const { return find(key).isReleased; }  // came up in this frame
    // For a listener of `pressed`: this press is his alone, and those three never tell of it.
    void swallow(Key key);

protected:
    void created() override;

private:
    friend class TouchBox;
    friend TouchBox* boxAt(const World& world, Vec2 point);
    friend std::vector<TouchBox*> boxesAt(const World& world, Vec2 point);

    struct KeyState {
        Key key{};
        bool isHeld = false;
        bool isPressed = false;
        bool isReleased = false;
        bool isSwallowed = false;  // by a listener, or by the text that was typed when it went down
    };
    struct KeyChange {
        KeyPress press;
        bool isDown;
    };
    struct Cancel {};
    struct Wheel {
        Vec2 at, way;
    };
    using Change = std::variant<Touch, KeyChange, std::string, Cancel, Wheel>;

    void beginFrame();
    void change(Touch touch);
    void change(const KeyChange& change);
    void change(const std::string& text) { typed.raise(text); }
    void change(Cancel);
    void change(const Wheel& wheel) { wheeled.raise(wheel.at, wheel.way); }
    KeyState find(Key key) const;

    std::vector<Change> _coming;
    std::vector<Change> _arrived;
    std::vector<Touch> _touches;
    std::vector<KeyState> _keys;  // those that were ever used
    bool _isTyping = false;
    bool _isCommand = false;        // Ctrl is held, with which some keyboards type letters all the same
    std::vector<TouchBox*> _boxes;  // those that can be hit, in the order in which they came
};

}  // namespace platform
