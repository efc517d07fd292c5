#pragma once

#include <cmath>

#include "platform/data/Resources.h"
#include "platform/render/Graphics.h"
#include "platform/scene/World.h"
#include "platform/ui/Interface.h"

// An interface without a window. The canvas is as large as the screen.
struct Stage {
    explicit Stage(int width = 720, int height = 1280) : width(width), height(height) {
        canvas.add<platform::Element>();
        canvas.add<platform::CanvasScaler>().reference = {720, 1280};
        canvas.add<platform::Canvas>();
        frame();
    }

    int width, height;
    platform::World world;
    platform::Input& input = world.root().add<platform::Input>();
    platform::Graphics& graphics = world.root().add<platform::Graphics>(
        platform::assetsFolder(), platform::ScreenSettings{.width = width, .height = height, .hasWindow = false});
    platform::Interface& interface = world.root().add<platform::Interface>();
    platform::Object& canvas = world.root().addChild("Canvas");

    // An object with an element, its lower left corner at a place of the parent's.
    template <class E = platform::Element>
    E& add(platform::Object& parent, platform::Vec2 corner, platform::Vec2 size) {
        E& element = parent.addChild("element").add<E>();
        element.takesTouches = true;
        element.sizeDelta = size;
        element.moveCornerTo(corner);
        return element;
    }

    void frame(int count = 1) {
        while (count-- > 0) world.step(1 / 60.0f);
    }

    // What a test has listened to.
    std::vector<std::string> heard;
    std::vector<platform::Connection> connections;

    using Phase = platform::Touch::Phase;
    void touch(Phase phase, platform::Vec2 at, int finger = 0) {
        input.take(platform::Touch{finger, phase, at});
        frame();
    }
    void tap(platform::Vec2 at) {
        touch(Phase::Began, at);
        touch(Phase::Ended, at);
    }
    // In even steps, one a frame. A finger that rests at the end throws nothing.
    void drag(platform::Vec2 from, platform::Vec2 to, int frames = 8, int rest = 0) {
        touch(Phase::Began, from);
        for (int i = 1; i <= frames; ++i) touch(Phase::Moved, from + (to - from) * (float(i) / float(frames)));
        frame(rest);
        touch(Phase::Ended, to);
    }
};
