#include "platform/animation/Clip.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

#include "platform/scene/Scenes.h"

namespace platform {

// ---------------------------------------------------------------------------------------------------
// Reading.

namespace {

// The numbers of an object's own place, one after the other.
enum Own : std::uint32_t { Position = 0, Rotation = 3, Scale = 4 };

// What the numbers of a value are called; none where a value is a single number, or none at all.
std::string_view partsOf(const Type& of) {
    if (&of == &type<Vec2>()) return "xy";
    if (&of == &type<Vec3>()) return "xyz";
    if (&of == &type<Colour>()) return "rgba";
    return {};
}

std::uint32_t numbersIn(const Type& of) {
    if (of.kind == Kind::Real && of.size == sizeof(float)) return 1;
    return std::uint32_t(partsOf(of).size());
}

// Takes the next of several names with points between them.
std::string_view take(std::string_view& names) {
    std::string_view first = names.substr(0, names.find('.'));
    names.remove_prefix(std::min(first.size() + 1, names.size()));
    return first;
}

// Finds the field behind "Stars/Left/Sprite.colour.a".
ClipTrack findField(JsonReader& reader, std::string_view address) {
    ClipTrack track;
    if (std::size_t slash = address.rfind('/'); slash != address.npos) {
        track.object = address.substr(0, slash);
        address.remove_prefix(slash + 1);
    }
    std::string_view name = take(address);
    if (name == "active") {
        track.type = &type<bool>();
    } else if (name == "position" || name == "scale") {
        track.type = address == "z" ? &type<Vec3>() : &type<Vec2>();  // z stays as it is unless it is asked for
        track.offset = name == "scale" ? Own::Scale : Own::Position;
    } else if (name == "rotation") {
        track.type = &type<float>();
        track.offset = Own::Rotation;
    } else {
        track.component = reader.context<Scenes>().find(name);
        if (!track.component) reader.fail("there is no component " + std::string(name));
        track.type = &track.component->type;
    }
    std::uint32_t unit = track.component ? sizeof(float) : 1;
    while (!address.empty()) {
        name = take(address);
        std::size_t part = name.size() == 1 ? partsOf(*track.type).find(name) : name.npos;
        const Field* field = track.type->find(name);
        if (part != name.npos) {
            track.offset += std::uint32_t(part) * unit;
            track.type = &type<float>();
        } else if (field && !field->compute) {
            track.offset += field->offset;
            track.type = &field->type();
        } else {
            reader.fail(std::string(track.type->name) + " has no field " + std::string(name));
        }
    }
    track.numbers = numbersIn(*track.type);
    if (!track.numbers && (!track.type->assign || track.type->kind == Kind::Record))
        reader.fail("no clip can change this");
    return track;
}

void readClip(JsonReader& reader, Clip& clip) {
    Ease ease = Ease::Linear;
    float last = 0;
    std::string key;
    for (reader.beginObject(); reader.nextKey(key);) {
        if (key == "length") {
            clip.length = float(reader.readReal());
        } else if (key == "loops") {
            clip.loops = reader.readFlag();
        } else if (key == "ease") {
            if (!clip.tracks.empty()) reader.fail("the ease comes before the tracks");
            reader.read(type<Ease>(), &ease);
        } else if (key == "tracks") {
            for (reader.beginObject(); reader.nextKey(key);) {
                ClipTrack track = findField(reader, key);
                track.keys.read(reader, ease, [&] {
                    if (track.numbers) {
                        track.values.resize(track.values.size() + track.numbers);
                        reader.read(*track.type, &track.values.end()[-std::ptrdiff_t(track.numbers)]);
                    } else {
                        track.jumps.push_back(std::make_shared<Value>(*track.type));
                        reader.read(*track.type, track.jumps.back()->get());
                    }
                });
                last = std::max(last, track.keys.end());
                clip.tracks.push_back(std::move(track));
            }
        } else if (key == "events") {
            for (reader.beginList(); reader.nextItem();) {
                Clip::Event event;
                bool isWhole = (reader.beginList(), reader.nextItem());
                if (isWhole) event.time = float(reader.readReal());
                if (!isWhole || !reader.nextItem()) reader.fail("an event is [time, name]");
                event.name = reader.readText();
                if (reader.nextItem()) reader.fail("nothing follows an event's name");
                last = std::max(last, event.time);
                clip.events.push_back(std::move(event));
            }
        } else {
            reader.fail("a clip has no field of this name");
        }
    }
    std::stable_sort(clip.events.begin(), clip.events.end(),
                     [](const Clip::Event& a, const Clip::Event& b) { return a.time < b.time; });
    if (clip.length <= 0) clip.length = last;
}

// Whoever plays the clip must have what it moves, unless that is made later.
void checkObjects(JsonReader& reader, const Clip& clip) {
    const Object* player = reader.context<Scenes>().reading();
    const Object* root = player;
    while (root && root->parent()) root = root->parent();
    if (!root || root->hasContent()) return;
    for (const ClipTrack& track : clip.tracks) {
        const Object* object = track.object.empty() ? player : player->child(track.object);
        if (!object) reader.fail("the clip " + clip.name + " moves " + track.object + ", which is not here");
        if (track.component && !track.component->on(*object))
            reader.fail("the clip " + clip.name + " needs a " + std::string(track.component->type.name) + " at " +
                        object->name());
    }
}

void readPointer(JsonReader& reader, void* value) {
    auto& pointer = *static_cast<ClipPointer*>(value);
    pointer = nullptr;
    if (reader.readNull()) return;
    JsonReader at = reader;
    auto clip = std::make_shared<Clip>();
    if (reader.next() == JsonReader::Token::Text) {
        std::string name = reader.readText();
        *clip = reader.context<Scenes>().read<Clip>("clips/" + name);
        clip->name = name;
    } else {
        readClip(reader, *clip);
    }
    checkObjects(at, *clip);
    pointer = std::move(clip);
}

void writePointer(std::string& out, const void* value) {
    const auto& clip = *static_cast<const ClipPointer*>(value);
    writeJsonText(out, clip ? clip->name : "");
}

}  // namespace

const Type& typeOf(const Clip*) {
    static constexpr CustomKind kind{
        [](JsonReader& reader, void* value) { readClip(reader, *static_cast<Clip*>(value)); },
        [](std::string& out, const void* value) { writeJsonText(out, static_cast<const Clip*>(value)->name); }};
    return custom<Clip>("clip", kind);
}

const Type& typeOf(const ClipPointer*) {
    static constexpr CustomKind kind{readPointer, writePointer};
    return custom<ClipPointer>("clip", kind);
}

// ---------------------------------------------------------------------------------------------------
// Playing.

struct ClipRun::Run {
    using Numbers = std::array<float, 4>;

    struct Target {
        const ClipTrack* track;
        Handle<Object> object;
        std::byte* field;  // of the component; absent for the object's own place
        Numbers before{};
        std::shared_ptr<Value> jumpBefore = {};
        std::size_t key = std::size_t(-1);  // which value it jumped to last

        void get(float* into) const {
            if (field) {
                std::memcpy(into, field, track->numbers * sizeof(float));
                return;
            }
            Vec3 position = object->position(), scale = object->scale();
            float own[] = {position.x, position.y, position.z, object->rotation(), scale.x, scale.y, scale.z};
            std::copy_n(own + track->offset, track->numbers, into);
        }

        void set(const float* from) {
            if (field) {
                std::memcpy(field, from, track->numbers * sizeof(float));
            } else if (track->offset == Own::Rotation) {
                object->setRotation(*from);
            } else {
                bool isScale = track->offset >= Own::Scale;
                Vec3 vector = isScale ? object->scale() : object->position();
                std::copy_n(from, track->numbers, &vector.x + track->offset - (isScale ? Own::Scale : Own::Position));
                if (isScale)
                    object->setScale(vector);
                else
                    object->setPosition(vector);
            }
        }

        void jump(const void* value) {
            if (field)
                track->type->assign(field, value);
            else
                object->setActive(*static_cast<const bool*>(value));
        }
    };

    ClipPointer clip;
    bool loops;
    float time = 0;
    bool isOver = false;
    bool isStopped = false;
    std::vector<Target> targets;

    Run(ClipPointer pointer, Object& player, bool loops) : clip(std::move(pointer)), loops(loops) {
        for (const ClipTrack& track : clip->tracks) {
            Object* object = track.object.empty() ? &player : player.child(track.object);
            void* component = object && track.component ? track.component->on(*object) : nullptr;
            if (!object || (track.component && !component)) continue;
            auto* field = component ? static_cast<std::byte*>(component) + track.offset : nullptr;
            Target& target = targets.emplace_back(Target{&track, object, field});
            if (track.numbers) {
                target.get(target.before.data());
            } else {
                target.jumpBefore = std::make_shared<Value>(*track.type);
                bool isActive = object->isActive();
                track.type->assign(target.jumpBefore->get(), field ? static_cast<void*>(field) : &isActive);
            }
        }
    }

    void show() {
        for (Target& target : targets) {
            if (!target.object) continue;
            const ClipTrack& track = *target.track;
            auto [from, to, progress] = track.keys.at(time);
            if (track.numbers) {
                Numbers now;
                const float* a = &track.values[from * track.numbers];
                const float* b = &track.values[to * track.numbers];
                for (std::size_t i = 0; i < track.numbers; ++i) now[i] = a[i] + (b[i] - a[i]) * progress;
                target.set(now.data());
            } else if (std::exchange(target.key, from) != from) {
                target.jump(track.jumps[from]->get());
            }
        }
    }
};

ClipRun::ClipRun(ClipPointer clip, Object& object, bool loops)
    : _run(std::make_shared<Run>(std::move(clip), object, loops)) {
    seek(0);
}

bool ClipRun::isOver() const { return !_run || _run->isOver; }

void ClipRun::seek(float time) {
    auto run = _run;  // what it switches on may start another
    if (!run) return;
    run->time = std::clamp(time, 0.0f, run->clip->length);
    run->show();
}

void ClipRun::advance(float seconds, const std::function<void(const std::string&)>& happened,
                      const std::function<void()>& completed) {
    if (isOver()) return;
    std::shared_ptr<Run> run = _run;
    const Clip& clip = *run->clip;
    float from = run->time, to = from + seconds;
    bool canLoop = run->loops && clip.length > 0;
    run->time = canLoop ? std::fmod(to, clip.length) : std::min(to, clip.length);
    run->isOver = !canLoop && to >= clip.length;
    run->show();

    for (;; from = 0, to -= clip.length) {
        bool isEnd = to >= clip.length;
        for (const Clip::Event& event : clip.events) {
            if (event.time < from || (event.time >= to && !isEnd)) continue;
            happened(event.name);
            if (_run != run || run->isStopped) return;
        }
        if (!isEnd) return;
        completed();
        if (_run != run || run->isStopped || !canLoop) return;
    }
}

void ClipRun::stop() {
    if (_run) _run->isOver = _run->isStopped = true;
}

void ClipRun::undo() {
    auto run = _run;
    if (!run) return;
    for (auto target = run->targets.rbegin(); target != run->targets.rend(); ++target) {
        if (!target->object) continue;
        if (target->track->numbers)
            target->set(target->before.data());
        else
            target->jump(target->jumpBefore->get());
        target->key = std::size_t(-1);
    }
}

}  // namespace platform
