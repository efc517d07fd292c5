#pragma once

#include "platform/scene/Scenes.h"
#include "platform/ui/TextField.h"

// What the makers' windows add to the platform's controls.
namespace tools {

// A whole number with two step buttons. Only the steps keep to the bounds; the field's `changed` tells of both ways.
class UINumeric : public platform::Component {
public:
    platform::Handle<platform::TextField> textValue;
    int minValue = 0;
    int maxValue = 0;

    void incValue();
    void decValue();

private:
    long long value() const;
    void setValue(long long value);
};
const platform::Type& typeOf(const UINumeric*);

// Shows its object's name in a label that has no text, so that a control is called in scripts what it is called on the
// screen.
class NameCaption : public platform::Component {
public:
    platform::Handle<platform::Label> label;

protected:
    void created() override;
};
const platform::Type& typeOf(const NameCaption*);

// These and the board's.
void registerDeskComponents(platform::Scenes& scenes);

}  // namespace tools
