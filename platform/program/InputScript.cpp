/*
 * Plays a script of written steps as a coroutine that runs over many frames. play cuts the text
 * into numbered lines and starts playLines, which finds each line's step by name and awaits it;
 * steps can build on tap, slide, place and waitWhile. A step's failure travels as an exception up
 * to playLines, where it becomes the fault and ends the script. _next is already one past the line
 * being played.
 */
#include "platform/program/InputScript.h"

#include <sstream>
#include <stdexcept>
#include <utility>

#include "platform/input/Input.h"
#include "platform/program/ScriptSteps.h"

namespace platform {
namespace {

// "\r" counts as a blank, so an empty line with a Windows line end is skipped too.
bool isBlank(const std::string& line) {
    const std::size_t first = line.find_first_not_of(" \t\r");
    return first == line.npos || line[first] == '#';
}

// Follows the object that a name stands for, until a finger can come down on it.
class Aim {
public:
    Aim(const World& world, std::string name, Reach reach) : _world(world), _name(std::move(name)), _reach(reach) {}

    // Holds a value only after hindrance has given an empty text.
    Vec2 point() const { return *_point; }

    // Asked once a frame. Of several objects with that name the first that can be reached is taken.
    std::string hindrance() {
        // Clearing the point makes the comparison start afresh after a frame in which nothing
        // could be reached. An object therefore passes on the second of two good frames at the
        // earliest.
        const std::optional<Vec2> before = std::exchange(_point, std::nullopt);
        std::string why = "there is no active object " + _name;
        for (const Object* object : findActive(_world, _name)) {
            if (const std::string what = obstacle(*object, _reach); !what.empty()) {
                why = object->path() + ' ' + what;
                continue;
            }
            _point = screenPoint(*object);
            // On a screen of 600 by 800 the diagonal is 1000, so about 2 pixels a frame still
            // count as standing still.
            const bool isStill = before && (*_point - *before).length() <= _world.screen.length() * stillness;
            return isStill ? "" : object->path() + " never stands still";
        }
        return why;
    }

private:
    static constexpr float stillness = 0.002f;  // of the screen's diagonal in a frame: a button may bob

    const World& _world;
    std::string _name;
    Reach _reach;
    std::optional<Vec2> _point;
};

}  // namespace

InputScript::InputScript() { addCommonSteps(*this); }

void InputScript::addStep(std::string name, Step step) {
    // The name is copied into the map, not moved, because the message may need it.
    if (!_steps.emplace(name, std::move(step)).second) throw std::logic_error("there is a step " + name + " already");
}

void InputScript::play(std::string source, std::string text) {
    if (!isOver()) throw std::logic_error(_source + " is still being played");
    _source = std::move(source);
    _fault.clear();
    _lines.clear();
    _next = 0;
    std::istringstream lines(std::move(text));
    // Blank lines are counted though not kept, so that messages give the line as it stands in the
    // script.
    int number = 1;
    for (std::string line; std::getline(lines, line); ++number)
        if (!isBlank(line)) _lines.push_back({number, line});
    _awaitedBefore = exceptionCount().awaited;
    _playing = start(playLines());
}

void InputScript::stop() {
    if (isOver()) return;
    _playing->stop();
    // Names the first step that had not begun. If the last one was under way, there is no such
    // step and no fault from here.
    if (_next < _lines.size()) fail(_lines[_next].number, "the program ended before this step");
    checkAwaitedExceptions();
}

Routine InputScript::playLines() {
    co_await frame(2);  // a player sees something before he touches it
    while (_next < _lines.size() && _fault.empty()) {
        const Line& written = _lines[_next++];
        try {
            // Lives in this coroutine until the step is over, so the step may use its reference
            // across frames.
            ScriptLine line(written.text);
            const std::string name = line.take("a step");
            const auto step = _steps.find(name);
            if (step == _steps.end()) throw std::invalid_argument("there is no step " + name);
            co_await step->second(*this, line);
            line.end();
        } catch (const std::exception& error) {
            fail(written.number, error.what());
        }
    }
    checkAwaitedExceptions();
}

// Meant to be called from within a step, when _next - 1 is that step's own line.
void InputScript::expectException() {
    expectExceptions(1);
    _expectingLine = _lines[_next - 1].number;
}

void InputScript::checkAwaitedExceptions() {
    // The surplus over the count at the start is this script's own: 3 now and 2 before leave 1. It
    // is taken back below, so that it doesn't weigh on whatever runs next.
    const int missing = exceptionCount().awaited - _awaitedBefore;
    if (missing <= 0) return;
    expectExceptions(-missing);
    fail(_expectingLine, "the exception never came");
}

void InputScript::fail(int line, const std::string& why) {
    // The first fault stays; later ones, such as an exception that never came, mostly follow from
    // it.
    if (!_fault.empty()) return;
    _fault = _source + ':' + std::to_string(line) + ": " + why;
    log(LogLevel::Error, _fault);
}

Routine InputScript::tap(Vec2 point, int frames) {
    Input& input = world().get<Input>();
    input.take(Touch{0, Touch::Phase::Began, point});
    co_await frame(frames);
    input.take(Touch{0, Touch::Phase::Ended, point});
    co_await frame(2);
}

// The fingers are taken by value because the coroutine outlasts the call that started it. A
// finger's index is its id.
Routine InputScript::slide(std::vector<Way> fingers, int frames) {
    auto touch = [&](Touch::Phase phase, float part) {
        for (std::size_t i = 0; i < fingers.size(); ++i)
            world().get<Input>().take(Touch{std::int64_t(i), phase, mix(fingers[i].from, fingers[i].to, part)});
    };
    touch(Touch::Phase::Began, 0);
    // With 20 frames the first move covers a twentieth of the way and the last all of it. With 0
    // frames there are no moves, and no division by zero.
    for (int i = 1; i <= frames; ++i) {
        co_await frame();
        touch(Touch::Phase::Moved, float(i) / float(frames));
    }
    co_await frame();
    touch(Touch::Phase::Ended, 1);
    co_await frame(2);
}

Routine InputScript::place(ScriptLine& line, Vec2& point, Reach reach) {
    if (const std::optional<float> x = line.length(world().screen.x)) {
        const std::optional<float> y = line.length(world().screen.y);
        if (!y) throw std::invalid_argument("a place is two numbers or an object");
        point = {*x, *y};
        co_return;
    }
    // Replaces the caller's demand, so that "at" accepts an object whatever covers it.
    if (line.has("at")) reach = Reach::Pass;
    Aim aim(world(), line.take("a place"), reach);
    const std::function<std::string()> hindrance = [&] { return aim.hindrance(); };
    co_await waitWhile(hindrance);
    point = aim.point();
}

Routine InputScript::waitWhile(const std::function<std::string()>& hindrance, int frames) {
    // Asks before it counts, so 3 frames allow four questions, and 0 frames make it a check that
    // holds now or fails.
    for (std::string why; !(why = hindrance()).empty(); --frames) {
        if (frames <= 0) throw std::runtime_error(why);
        co_await frame();
    }
}

}  // namespace platform
