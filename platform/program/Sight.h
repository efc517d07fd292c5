#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/World.h"

// What a player sees and can reach, for scripts and tests.
namespace platform {

class Label;

// The active objects whose path ends with these names ("Quit/Yes"), in the order of the tree.
std::vector<Object*> findActive(const World& world, std::string_view path);

// The middle of an object in pixels from the lower left corner; absent when no camera sees it.
std::optional<Vec2> screenPoint(const Object& object);

enum class Reach {
    Pass,   // a finger that is down already can move there
    Touch,  // a finger comes down on the object or on something in it
    Tap,    // and, where that is a control, it is this one and answers
};

// Why a finger at the object's middle would not reach it: "is covered by Popups/Dim". Empty when it would.
std::string obstacle(const Object& object, Reach reach);

std::string shownText(const Label& label);  // without its tags

// A line for every control that a finger can reach, and for every label that is drawn on the screen, with its text.
std::string listScreen(const World& world);

}  // namespace platform
