#include "platform/animation/Tween.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_ENUM(Path, Straight, Smooth)
const Type& typeOf(const Path*) { return enumeration<Path>("Path"); }

struct Tween::State {
    Step step;
    TweenSettings settings;
    std::vector<Tween> turns;  // instead of a step: tweens that follow each other
    std::size_t turn = 0;
    float elapsed = 0;  // since the delay was over
    bool isRunning = true;

    float progress() const {
        float loops = elapsed / settings.seconds;
        float whole = std::floor(loops);
        float time = loops - whole;
        return eased(settings.ease, settings.thereAndBack && int(whole) % 2 == 1 ? 1 - time : time);
    }
    float lastProgress() const { return settings.thereAndBack && settings.loops % 2 == 0 ? 0 : 1; }

    // Both return the seconds that the tween did not need; less than 0 while it runs.
    float spend(float seconds) {
        if (!step) return spendOnTurns(seconds);
        elapsed += seconds;
        if (elapsed < 0) return -1;
        float left = elapsed - settings.seconds * float(settings.loops);
        step(left < 0 ? progress() : lastProgress());
        if (left >= 0) end(true);
        return left;
    }

    float spendOnTurns(float seconds) {
        for (; turn < turns.size(); ++turn) {
            auto current = turns[turn]._state;
            if (current && current->isRunning) seconds = current->spend(seconds);
            if (seconds < 0 || !isRunning) return -1;
        }
        end(true);
        return seconds;
    }

    void end(bool tell) {
        if (!std::exchange(isRunning, false)) return;
        auto done = std::exchange(settings.done, nullptr);
        if (done && tell) done();
    }
};

Tween::Tween(Step step, TweenSettings settings) : _state(std::make_shared<State>()) {
    _state->step = std::move(step);
    _state->settings = std::move(settings);
    _state->elapsed = -_state->settings.delay;
}

Tween Tween::inTurn(std::vector<Tween> tweens, std::function<void()> done) {
    Tween tween(nullptr, {.done = std::move(done)});
    tween._state->turns = std::move(tweens);
    return tween;
}

bool Tween::isRunning() const { return _state && _state->isRunning; }

bool Tween::advance(float seconds) {
    auto state = _state;  // a callback may drop the tween
    if (!state || !state->isRunning) return false;
    state->spend(seconds);
    return state->isRunning;
}

void Tween::stop() {
    if (_state) _state->end(false);
}

void Tween::finish(Tell tell) {
    auto state = _state;
    if (!state || !state->isRunning) return;
    for (; state->turn < state->turns.size(); ++state->turn) state->turns[state->turn].finish(tell);
    if (state->step) state->step(state->lastProgress());
    state->end(tell == Tell::Done);
}

bool Tween::isOver(const World& world) { return !advance(world.delta()); }

namespace {

Routine run(Tween tween) {
    struct End {
        Tween& tween;
        ~End() { tween.stop(); }
    } end{tween};
    co_await tween;
}

}  // namespace

Tween play(Component& owner, Tween tween) {
    if (!owner.start(run(tween))) tween.stop();
    return tween;
}

// ---------------------------------------------------------------------------------------------------

namespace {

template <class T>
Tween::Step property(Object& object, T (Object::*get)() const, void (Object::*set)(T), T to) {
    return [=, object = Handle<Object>(object), from = std::optional<T>()](float progress) mutable {
        Object* found = object.get();
        if (!found) return;
        if (!from) from = (found->*get)();
        (found->*set)(progress == 1 ? to : mix(*from, to, progress));
    };
}

// A way through points that is travelled at an even pace.
class Route {
public:
    Route(std::vector<Vec3> points, Path path) : _points(std::move(points)), _path(path) {
        Vec3 before = _points[0];
        for (int i = 1; i <= int(_points.size() - 1) * resolution; ++i) {
            Vec3 here = at(i / resolution, float(i % resolution) / resolution);
            Vec3 step = here - before;
            _lengths.push_back(_lengths.back() + std::hypot(step.x, step.y, step.z));
            before = here;
        }
    }

    Vec3 at(float progress) const {
        float length = progress * _lengths.back();
        auto next = std::upper_bound(_lengths.begin() + 1, _lengths.end() - 1, length);
        int piece = int(next - _lengths.begin()) - 1;
        float size = _lengths[std::size_t(piece) + 1] - _lengths[std::size_t(piece)];
        float within = size > 0 ? (length - _lengths[std::size_t(piece)]) / size : 1;
        return at(piece / resolution, (float(piece % resolution) + within) / resolution);
    }

    // How many of the points lie behind, the first not counted.
    int passed(float progress) const {
        int count = 0;
        while (count + 1 < int(_points.size()) &&
               _lengths[std::size_t(count + 1) * resolution] <= progress * _lengths.back())
            ++count;
        return count;
    }

private:
    static constexpr int resolution = 10;  // pieces between two points, for measuring

    Vec3 point(int index) const {
        int last = int(_points.size()) - 1;
        if (index < 0) return _points[0] * 2 - _points[1];  // the curve runs straight out of its ends
        if (index > last) return _points[std::size_t(last)] * 2 - _points[std::size_t(last) - 1];
        return _points[std::size_t(index)];
    }

    Vec3 at(int index, float t) const {
        Vec3 from = point(index), to = point(index + 1);
        if (_path == Path::Straight) return mix(from, to, t);
        Vec3 before = point(index - 1), after = point(index + 2);
        return (from * 2 + (to - before) * t + (before * 2 - from * 5 + to * 4 - after) * (t * t) +
                (from * 3 - before - to * 3 + after) * (t * t * t)) *
               0.5f;
    }

    std::vector<Vec3> _points;
    Path _path;
    std::vector<float> _lengths{0};  // from the beginning to the end of each piece
};

}  // namespace

Tween::Step moveTo(Object& object, Vec3 position) {
    return property<Vec3>(object, &Object::position, &Object::setPosition, position);
}

Tween::Step scaleTo(Object& object, Vec3 scale) {
    return property<Vec3>(object, &Object::scale, &Object::setScale, scale);
}

Tween::Step riseTo(Object& object, float y) {
    return [y, object = Handle<Object>(object), from = std::optional<float>()](float progress) mutable {
        if (!object) return;
        Vec3 position = object->position();
        if (!from) from = position.y;
        position.y = progress == 1 ? y : mix(*from, y, progress);
        object->setPosition(position);
    };
}

Tween::Step turnBy(Object& object, float degrees) {
    return [degrees, object = Handle<Object>(object), from = std::optional<float>()](float progress) mutable {
        if (!object) return;
        if (!from) from = object->rotation();
        object->setRotation(*from + degrees * progress);
    };
}

Tween::Step follow(Object& object, std::vector<Vec3> points, Path path, std::function<void(int)> reached) {
    return [=, object = Handle<Object>(object), route = std::optional<Route>(), told = 0](float progress) mutable {
        if (!object || points.empty()) return;
        if (!route) {
            points.insert(points.begin(), object->position());
            route.emplace(points, path);
        }
        object->setPosition(progress == 1 ? points.back() : route->at(progress));
        while (reached && told < route->passed(progress)) reached(told++);
    };
}

}  // namespace platform
