#pragma once

#include "platform/ui/Control.h"
#include "platform/ui/Glide.h"

namespace platform {

// Moves the first element below it behind its own, as behind a window.
class ScrollView : public Control, protected Arranger {
public:
    bool isHorizontal = false;
    bool isVertical = true;

    // How far it has been moved, in parts of the way there is: 0 is left or the bottom, 1 right or the top.
    Vec2 position() const;
    void setPosition(Vec2 position);

protected:
    void enabled() override;
    void started() override;
    void disabled() override;
    void update() override;
    void arrange() override;

    bool catchFinger() override;
    void loseFinger() override;
    bool takesDrag(Vec2 way) const override;
    void drag(Vec2 point, Vec2 way) override;
    bool turn(Vec2 notches) override;

    Element* content() const;
    void measure();  // how far it can go, with the content as it is now

    Glide _x, _y;  // from the top left corner

private:
    int _fingers = 0;
};
BOOST_DESCRIBE_STRUCT(ScrollView, (Control), (isHorizontal, isVertical))
const Type& typeOf(const ScrollView*);

}  // namespace platform
