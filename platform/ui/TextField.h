#pragma once

#include <string>

#include "platform/input/Input.h"
#include "platform/text/TextEdit.h"
#include "platform/ui/Control.h"
#include "platform/ui/Label.h"

namespace platform {

// A line that the player types. While it has the focus a phone shows its keyboard.
class TextField : public Control {
public:
    std::string text;
    Handle<Label> label;                 // shows the text and the cursor
    OptionalHandle<Object> placeholder;  // is active while there is no text
    int longest = 0;                     // in letters; 0 for any length

    void setText(const std::string& text);
    // When the player has finished, and when somebody else sets another text. Half a number tells nothing yet.
    Event<const std::string&> changed;

protected:
    void enabled() override { show(); }
    void disabled() override;
    void update() override;
    void press(Vec2 point) override;
    void click(Vec2 point) override;
    bool takesDrag(Vec2 way) const override;
    void beginDrag(Vec2 point) override;
    void drag(Vec2 point, Vec2 way) override;
    void takeFocus() override;
    void loseFocus() override;

private:
    bool hasFocus() const;
    void passOn(int fields);
    void type(const std::string& typed);
    void type(const KeyPress& press);
    std::size_t placeAt(Vec2 point) const;
    void show();

    TextEdit _edit;     // while it has the focus
    double _since = 0;  // the last key: the cursor stays lit for a while
    double _lastClick = -1;
    Vec2 _touchedAt;  // where a finger came down last
    Connection _typed, _pressed;
};
const Type& typeOf(const TextField*);

}  // namespace platform
