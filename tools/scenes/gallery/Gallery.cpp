#include "tools/scenes/gallery/Gallery.h"

#include <algorithm>
#include <cmath>

#include "platform/animation/Skeleton.h"
#include "platform/render/Graphics.h"
#include "platform/render/SpriteRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "tools/scenes/gallery/FormDemo.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(Gallery, (), (pages, title, turn))
const Type& typeOf(const Gallery*) { return record<Gallery>("Gallery"); }
BOOST_DESCRIBE_STRUCT(EaseCurve, (), (ease, dot, colour, name))
const Type& typeOf(const EaseCurve*) { return record<EaseCurve>("EaseCurve"); }
BOOST_DESCRIBE_STRUCT(EaseCurves, (), (curve, first, last))
const Type& typeOf(const EaseCurves*) { return record<EaseCurves>("EaseCurves"); }
BOOST_DESCRIBE_STRUCT(LongList, (), (row))
const Type& typeOf(const LongList*) { return record<LongList>("LongList"); }
BOOST_DESCRIBE_STRUCT(Shine, (), ())
const Type& typeOf(const Shine*) { return record<Shine>("Shine"); }
BOOST_DESCRIBE_STRUCT(Dancer, (), (animation))
const Type& typeOf(const Dancer*) { return record<Dancer>("Dancer"); }
BOOST_DESCRIBE_STRUCT(Wanderer, (), (way, path, seconds))
const Type& typeOf(const Wanderer*) { return record<Wanderer>("Wanderer"); }
BOOST_DESCRIBE_STRUCT(GestureNotes, (), (notes, star))
const Type& typeOf(const GestureNotes*) { return record<GestureNotes>("GestureNotes"); }
BOOST_DESCRIBE_STRUCT(PopupDemo, (), (popup, open, close))
const Type& typeOf(const PopupDemo*) { return record<PopupDemo>("PopupDemo"); }

void registerGalleryComponents(Scenes& scenes) {
    scenes.registerComponents<Gallery, EaseCurve, EaseCurves, LongList, Shine, Dancer, Wanderer, GestureNotes,
                              PopupDemo>();
    scenes.registerComponents<FormDemo, DigitWheel>();
}

void Gallery::open(int page) {
    const auto& all = pages->children();
    _page = (page + int(all.size())) % int(all.size());
    for (std::size_t i = 0; i < all.size(); ++i) all[i]->setActive(int(i) == _page);
    title->text = all[std::size_t(_page)]->name();
}

void Gallery::open(const std::string& name) {
    if (const Object* page = pages->child(name)) return open(page->order());
    log(LogLevel::Warning, "there is no page " + name);
}

void Gallery::update() {
    Vec2 screen = world().screen;
    bool isWide = screen.x > screen.y;
    object().findAbove<CanvasScaler>()->reference = isWide ? Vec2{2180, 1120} : Vec2{1080, 1920};

    const auto& panels = pages->children()[std::size_t(_page)]->children();
    for (std::size_t i = 0; i < 2; ++i) {
        float side = i == 0 ? -1 : 1;
        panels[i]->setPosition(isWide ? Vec2{side * 535, 0} : Vec2{0, side * -430});
    }
}

void EaseCurve::draw(Painter& painter) {
    constexpr float width = 150, height = 70;
    auto point = [&](float time) { return Vec2{(time - 0.5f) * width, (eased(ease, time) - 0.5f) * height + 14}; };
    auto put = [&](Vec2 at, float size, Colour colour) {
        painter.picture(*dot, {at.x - size / 2, at.y - size / 2, size, size}, colour);
    };
    Colour pale = mix(colour, {}, 0.35f);
    for (int i = 0; i < 60; ++i) {
        Vec2 from = point(float(i) / 60), to = point(float(i + 1) / 60);
        int dots = int((to - from).length() / 2) + 1;  // so close that they make a line
        for (int k = 0; k < dots; ++k) put(mix(from, to, float(k) / float(dots)), 7, pale);
    }
    name->text = nameOf(ease);
    put(point(std::min(float(std::fmod(world().time(), 2.0) / 1.5), 1.f)), 20, colour);
}

void EaseCurves::created() {
    for (const Choice& choice : type<Ease>().choices)
        if (choice.value >= first && choice.value <= last)
            curve.create(object()).get<EaseCurve>()->ease = Ease(choice.value);
}

void LongList::created() {
    auto& list = *object().get<ScrollList>();
    list.setRows({[] { return 10000; }, [](int) { return 190.f; },
                  [this, &list](int row) -> Object& {
                      Object& cell = list.cellFor(this->row);
                      cell.find<Label>(Among::All)->text = "Row " + std::to_string(row + 1);
                      return cell;
                  }});
}

void Shine::update() {
    Material& material = object().get<SpriteRenderer>()->ownMaterial();
    material.shineScale = {0.5f, 0.5f};
    material.shineOffset.x = float(std::fmod(world().time(), 1.6) / 1.6) * 3 - 1.5f;
}

void Dancer::started() { object().get<Skeleton>()->set(0, animation, true); }

void Wanderer::enabled() {
    start([this]() -> Routine {
        for (;;) co_await play(*this, Tween(follow(object(), way, path), {.seconds = seconds}));
    });
}

void GestureNotes::created() {
    object().add<Gestures>().recognised.connect(*this, [this](GestureType type, const Gesture& gesture) {
        // What comes every frame is written down once.
        std::string line(nameOf(type));
        if (_lines.empty() || _lines.back() != line) _lines.push_back(std::move(line));
        if (_lines.size() > 11) _lines.erase(_lines.begin());
        notes->text.clear();
        for (const std::string& note : _lines) notes->text += note + '\n';

        Vec3 finger = world().get<Graphics>().cameraOf(object())->toWorld(gesture.position);
        star->setWorldPosition({finger.x, finger.y, star->worldPosition().z});
        star->setScale(std::clamp(star->scale().x * (1 + gesture.pinch / 300), 0.5f, 4.f));
    });
}

}  // namespace tools
