#pragma once

#include <string>
#include <vector>

#include "platform/animation/Tween.h"
#include "platform/input/Gestures.h"
#include "platform/render/Visible.h"
#include "platform/ui/Label.h"
#include "platform/ui/ScrollList.h"

// What the pages of the gallery need besides the platform's own components.
namespace tools {

using namespace platform;

// Shows one page at a time. A page has two panels, one above the other or side by side.
class Gallery : public Component {
public:
    Handle<Object> pages;
    Handle<Label> title;

    void open(int page);
    void open(const std::string& name);
    void turn(int pages) { open(_page + pages); }

protected:
    void started() override { open(_page); }
    void update() override;

private:
    int _page = 0;
};
const Type& typeOf(const Gallery*);

// How one ease runs: its curve, and a ball that follows it.
class EaseCurve : public Visible {
public:
    Ease ease = Ease::Linear;
    const Picture* dot = nullptr;
    Colour colour;
    Handle<Label> name;

    void draw(Painter& painter) override;
};
const Type& typeOf(const EaseCurve*);

// A copy for every ease in a range of their numbers.
class EaseCurves : public Component {
public:
    Template curve;
    int first = 1, last = 1;

protected:
    void created() override;
};
const Type& typeOf(const EaseCurves*);

// Ten thousand rows.
class LongList : public Component {
public:
    Template row;

protected:
    void created() override;
};
const Type& typeOf(const LongList*);

// Lets a band of light run over a sprite again and again.
class Shine : public Component {
protected:
    void update() override;
};
const Type& typeOf(const Shine*);

// Starts a skeleton's animation.
class Dancer : public Component {
public:
    std::string animation;

protected:
    void started() override;
};
const Type& typeOf(const Dancer*);

// Goes round along a path.
class Wanderer : public Component {
public:
    std::vector<Vec3> way;
    Path path = Path::Smooth;
    float seconds = 4;

protected:
    void enabled() override;
};
const Type& typeOf(const Wanderer*);

// Writes down every gesture, and lets a star follow the finger.
class GestureNotes : public Component {
public:
    Handle<Label> notes;
    Handle<Object> star;

protected:
    void created() override;

private:
    std::vector<std::string> _lines;
};
const Type& typeOf(const GestureNotes*);

// Opens a popup and closes it again.
class PopupDemo : public Component {
public:
    Handle<Object> popup;
    void open() { popup->setActive(true); }
    void close() { popup->setActive(false); }
};
const Type& typeOf(const PopupDemo*);

// The components that the gallery's documents use.
void registerGalleryComponents(Scenes& scenes);

}  // namespace tools
