#include "platform/program/InputScript.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

#include "platform/data/Number.h"
#include "platform/data/Resources.h"
#include "platform/input/Input.h"
#include "platform/render/Graphics.h"
#include "platform/scene/World.h"
#include "platform/ui/Element.h"

namespace platform {
namespace {

constexpr int patience = 600;  // frames

Object* findActive(const Object& object, std::string_view path) {
    for (const auto& child : object.children()) {
        if (!child->isActiveInTree()) continue;
        std::string whole = child->path();
        if (whole.ends_with(path) && (whole.size() == path.size() || whole[whole.size() - path.size() - 1] == '/'))
            return child.get();
        if (Object* found = findActive(*child, path)) return found;
    }
    return nullptr;
}

Key keyNamed(const std::string& name) {
    static const std::map<std::string_view, Key> keys{{"Escape", Key::Escape},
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
    if (auto key = keys.find(name); key != keys.end()) return key->second;
    if (name.size() == 1) return Key(std::tolower(static_cast<unsigned char>(name[0])));
    throw std::invalid_argument("there is no key " + name);
}

}  // namespace

// The words of a line, taken one after the other.
struct InputScript::Line {
    std::vector<std::string> words;
    std::size_t next = 0;

    bool has(std::string_view word) {
        if (next == words.size() || words[next] != word) return false;
        ++next;
        return true;
    }
    std::string take(const char* what) {
        if (next == words.size()) throw std::invalid_argument(std::string("here should stand ") + what);
        return words[next++];
    }
    float number() {
        const std::string word = take("a number");
        const auto value = parseNumber<float>(word);
        if (!value) throw std::invalid_argument(word + " is no number");
        return *value;
    }
    int framesOr(int usual) { return has("in") ? std::max(1, int(number())) : usual; }
    void end() const {
        if (next < words.size()) throw std::invalid_argument(words[next] + " is too much");
    }
};

void InputScript::created() {
    start([this]() -> Routine { return play(); });
}

Routine InputScript::play() {
    auto text = readFile(_file);
    std::istringstream lines(text.value_or(""));
    std::string line;
    int number = 0;
    co_await frame(2);  // a player sees something before he touches it
    try {
        if (!text) throw std::invalid_argument("it can't be read");
        while (std::getline(lines, line)) {
            ++number;
            Line words;
            std::istringstream stream(line.substr(0, line.find('#')));
            for (std::string word; stream >> word;) words.words.push_back(word);
            if (!words.words.empty()) co_await perform(std::move(words));
        }
    } catch (const std::exception& error) {
        log(LogLevel::Error, _file.string() + ":" + std::to_string(number) + ": " + error.what());
        _hasFailed = true;
    }
    _isOver = true;
}

Routine InputScript::perform(Line line) {
    Input& input = world().get<Input>();
    std::string step = line.take("a step");
    Vec2 at, to;
    auto touch = [&input](int finger, Touch::Phase phase, Vec2 place) { input.take(Touch{finger, phase, place}); };

    if (step == "tap" || step == "hold") {
        co_await place(line, at);
        int frames = step == "hold" ? int(line.number()) : 4;
        line.end();
        touch(0, Touch::Phase::Began, at);
        co_await frame(frames);
        touch(0, Touch::Phase::Ended, at);
        co_await frame(2);
    } else if (step == "drag") {
        co_await place(line, at);
        if (!line.has("to")) throw std::invalid_argument("drag PLACE to PLACE");
        co_await place(line, to);
        int frames = line.framesOr(15);
        line.end();
        std::vector fingers{Way{at, to}};
        co_await slide(fingers, frames);
    } else if (step == "pinch") {
        co_await place(line, at);
        if (!line.has("from")) throw std::invalid_argument("pinch PLACE from DISTANCE to DISTANCE");
        float from = line.number();
        if (!line.has("to")) throw std::invalid_argument("pinch PLACE from DISTANCE to DISTANCE");
        float until = line.number();
        int frames = line.framesOr(15);
        line.end();
        Vec2 before{from / 2, 0}, after{until / 2, 0};
        std::vector fingers{Way{at - before, at - after}, Way{at + before, at + after}};
        co_await slide(fingers, frames);
    } else if (step == "down" || step == "move" || step == "up") {
        int finger = int(line.number());
        if (step != "up") co_await place(line, at);
        line.end();
        for (const Touch& there : input.touches())
            if (step == "up" && there.finger == finger) at = there.position;
        touch(finger,
              step == "down"   ? Touch::Phase::Began
              : step == "move" ? Touch::Phase::Moved
                               : Touch::Phase::Ended,
              at);
        co_await frame();
    } else if (step == "key" || step == "press" || step == "release") {
        Key key = keyNamed(line.take("a key"));
        line.end();
        if (step != "release") input.take(key, true);
        if (step == "key") co_await frame(2);
        if (step != "press") input.take(key, false);
        co_await frame();
    } else if (step == "type") {
        std::string text = line.take("a text");
        while (line.next < line.words.size()) text += ' ' + line.take("");
        input.type(text);
        co_await frame();
    } else if (step == "wait") {
        if (line.has("for")) {
            Handle<Object> object;
            co_await find(line.take("an object"), object);
        } else if (line.has("until")) {
            auto until = std::int64_t(line.number());
            while (world().frame() < until) co_await frame();
        } else {
            co_await frame(int(line.number()));
        }
        line.end();
    } else {
        throw std::invalid_argument("there is no step " + step);
    }
}

Routine InputScript::slide(std::vector<Way> fingers, int frames) {
    auto touch = [&](Touch::Phase phase, float part) {
        for (std::size_t i = 0; i < fingers.size(); ++i)
            world().get<Input>().take(Touch{std::int64_t(i), phase, mix(fingers[i].from, fingers[i].to, part)});
    };
    touch(Touch::Phase::Began, 0);
    for (int i = 1; i <= frames; ++i) {
        co_await frame();
        touch(Touch::Phase::Moved, float(i) / float(frames));
    }
    co_await frame();
    touch(Touch::Phase::Ended, 1);
    co_await frame(2);
}

// "360 640", "50% 20%" or an object.
Routine InputScript::place(Line& line, Vec2& at) {
    auto coordinate = [](std::string_view word, float whole) {
        const bool isPercent = word.ends_with('%');
        if (isPercent) word.remove_suffix(1);
        std::optional<float> value = parseNumber<float>(word);
        if (value && isPercent) *value = *value / 100 * whole;
        return value;
    };
    std::string first = line.take("a place");
    if (auto x = coordinate(first, world().screen.x)) {
        auto y = coordinate(line.take("a place's height"), world().screen.y);
        if (!y) throw std::invalid_argument("a place is two numbers or an object");
        at = {*x, *y};
        co_return;
    }
    Handle<Object> object;
    co_await find(first, object);
    const Camera* camera = world().get<Graphics>().cameraOf(*object);
    if (!camera) throw std::invalid_argument(first + " is not on the screen");
    const Element* element = object->get<Element>();
    at = camera->toScreen(object->toWorld(Vec3(element ? element->rect().centre() : Vec2())));
}

Routine InputScript::find(std::string path, Handle<Object>& object) {
    object = findActive(world().root(), path);
    for (int i = 0; i < patience && !object; ++i) {
        co_await frame();
        object = findActive(world().root(), path);
        if (object) co_await frame(2);  // until it stands in its place
    }
    if (!object) throw std::invalid_argument("there is no active object " + path);
}

}  // namespace platform
