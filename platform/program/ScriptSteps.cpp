#include "platform/program/ScriptSteps.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <stdexcept>

#include "platform/input/Input.h"
#include "platform/net/Network.h"
#include "platform/program/InputScript.h"
#include "platform/render/Graphics.h"
#include "platform/ui/Label.h"

namespace platform {
namespace {

Input& inputOf(const InputScript& script) { return script.world().get<Input>(); }

// ---------------------------------------------------------------------------------------------------
// Fingers.

int framesOfWay(ScriptLine& line) { return line.has("in") ? std::max(1, int(line.number())) : 15; }

Routine tap(InputScript& script, ScriptLine& line) {
    Vec2 point;
    co_await script.place(line, point, Reach::Tap);
    line.end();
    co_await script.tap(point);
}

Routine hold(InputScript& script, ScriptLine& line) {
    Vec2 point;
    co_await script.place(line, point, Reach::Tap);
    co_await script.tap(point, int(line.number()));
}

Routine drag(InputScript& script, ScriptLine& line) {
    InputScript::Way way;
    co_await script.place(line, way.from, Reach::Touch);
    line.need("to");
    co_await script.place(line, way.to, Reach::Pass);
    co_await script.slide(way, framesOfWay(line));
}

Routine pinch(InputScript& script, ScriptLine& line) {
    Vec2 middle;
    co_await script.place(line, middle, Reach::Touch);
    line.need("from");
    const Vec2 before{float(line.number()) / 2, 0};
    line.need("to");
    const Vec2 after{float(line.number()) / 2, 0};
    const std::vector<InputScript::Way> fingers{{middle - before, middle - after}, {middle + before, middle + after}};
    co_await script.slide(fingers, framesOfWay(line));
}

template <Touch::Phase phase>
Routine finger(InputScript& script, ScriptLine& line) {
    Touch touch{std::int64_t(line.number()), phase, {}};
    if constexpr (phase == Touch::Phase::Began) {
        co_await script.place(line, touch.position, Reach::Touch);
    } else if constexpr (phase == Touch::Phase::Moved) {
        co_await script.place(line, touch.position, Reach::Pass);
    } else {
        for (const Touch& there : inputOf(script).touches())
            if (there.finger == touch.finger) touch.position = there.position;
    }
    inputOf(script).take(touch);
    co_await frame();
}

// ---------------------------------------------------------------------------------------------------
// Keys.

Key takeKey(ScriptLine& line) {
    static constexpr std::pair<std::string_view, Key> keys[] = {{"Escape", Key::Escape},
                                                                {"Back", Key::Escape},
                                                                {"Enter", Key::Enter},
                                                                {"Space", Key::Space},
                                                                {"Tab", Key::Tab},
                                                                {"Backspace", Key::Backspace},
                                                                {"Delete", Key::Delete},
                                                                {"Left", Key::Left},
                                                                {"Right", Key::Right},
                                                                {"Up", Key::Up},
                                                                {"Down", Key::Down},
                                                                {"LeftControl", Key::LeftControl},
                                                                {"RightControl", Key::RightControl}};
    const std::string name = line.take("a key");
    for (const auto& [known, key] : keys)
        if (known == name) return key;
    if (name.size() == 1) return Key(std::tolower(static_cast<unsigned char>(name[0])));
    throw std::invalid_argument("there is no key " + name);
}

template <bool isDown>
Routine moveKey(InputScript& script, ScriptLine& line) {
    inputOf(script).take(takeKey(line), isDown);
    co_await frame();
}

Routine strikeKey(InputScript& script, ScriptLine& line) {
    const Key key = takeKey(line);
    inputOf(script).take(key, true);
    co_await frame(2);
    inputOf(script).take(key, false);
    co_await frame();
}

Routine typeText(InputScript& script, ScriptLine& line) {
    std::string text = line.take("a text");
    while (!line.isAtEnd()) text += ' ' + line.take("a word");
    inputOf(script).type(text);
    co_await frame();
}

// ---------------------------------------------------------------------------------------------------
// Looking.

// What "expect" and "wait for" ask: NAME, no NAME, or NAME "TEXT".
struct Claim {
    bool isAbsent;
    std::string name;
    std::optional<std::string> text;

    explicit Claim(ScriptLine& line) : isAbsent(line.has("no")), name(line.take("an object")) {
        if (!isAbsent && !line.isAtEnd()) text = line.take("a text");
        line.end();
    }

    // What is there instead; empty when the claim holds.
    std::string objection(const World& world) const {
        const std::vector<Object*> found = findActive(world, name);
        if (isAbsent) return found.empty() ? "" : found.front()->path() + " is active";
        if (found.empty()) return "there is no active object " + name;
        if (!text) return {};
        std::string instead;
        for (const Object* object : found) {
            const Label* label = object->find<Label>();
            if (label && shownText(*label) == *text) return {};
            if (!instead.empty()) instead += "; ";
            instead += label ? label->object().path() + " shows \"" + shownText(*label) + "\", not \"" + *text + '"'
                             : object->path() + " has no label";
        }
        return instead;
    }
};

Routine check(InputScript& script, ScriptLine& line, int frames) {
    const Claim claim(line);
    const std::function<std::string()> objection = [&] { return claim.objection(script.world()); };
    co_await script.waitWhile(objection, frames);
}

Routine expect(InputScript& script, ScriptLine& line) {
    if (line.has("exception"))
        script.expectException();
    else
        co_await check(script, line, 0);
}

Routine wait(InputScript& script, ScriptLine& line) {
    if (line.has("for")) {
        const std::int64_t begin = script.world().frame();
        co_await check(script, line, InputScript::patience);
        if (script.world().frame() > begin) co_await frame(2);  // until what has just come stands in its place
    } else if (line.has("until")) {
        const auto end = std::int64_t(line.number());
        while (script.world().frame() < end) co_await frame();
    } else {
        co_await frame(int(line.number()));
    }
}

Routine list(InputScript& script, ScriptLine&) {
    std::fputs(listScreen(script.world()).c_str(), stdout);
    std::fflush(stdout);
    co_return;
}

Routine shot(InputScript& script, ScriptLine& line) {
    const std::string file = line.take("a file");
    co_await endOfFrame();
    script.world().get<Graphics>().save(file);
}

// ---------------------------------------------------------------------------------------------------
// The world around the game.

Routine skip(InputScript& script, ScriptLine& line) {
    World& world = script.world();
    const std::chrono::duration<double> jump(line.number());
    world.setNow(world.now() + std::chrono::round<std::chrono::system_clock::duration>(jump));
    co_return;
}

template <bool isPaused>
Routine setPaused(InputScript& script, ScriptLine&) {
    script.world().paused.raise(isPaused);
    co_return;
}

template <bool isOffline>
Routine setOffline(InputScript& script, ScriptLine&) {
    script.world().get<Network>().http.setOffline(isOffline);
    co_return;
}

}  // namespace

void addCommonSteps(InputScript& script) {
    static constexpr std::pair<const char*, Routine (*)(InputScript&, ScriptLine&)> steps[] = {
        {"tap", tap},
        {"hold", hold},
        {"drag", drag},
        {"pinch", pinch},
        {"down", finger<Touch::Phase::Began>},
        {"move", finger<Touch::Phase::Moved>},
        {"up", finger<Touch::Phase::Ended>},
        {"key", strikeKey},
        {"press", moveKey<true>},
        {"release", moveKey<false>},
        {"type", typeText},
        {"wait", wait},
        {"expect", expect},
        {"list", list},
        {"shot", shot},
        {"skip", skip},
        {"pause", setPaused<true>},
        {"resume", setPaused<false>},
        {"offline", setOffline<true>},
        {"online", setOffline<false>},
    };
    for (const auto& [name, step] : steps) script.addStep(name, step);
}

}  // namespace platform
