#include "level/presentation/ActorManagerService.h"

#include <algorithm>
#include <stdexcept>

#include "framework/scene/TransformExtensions.h"

namespace level {

void ActorManagerService::registerActor(GameActor& actor) {
    actor.setLabel(EntityLabels::None);
    framework::TransformExtensions::resetLocal(actor.object());
    if (const std::size_t place = std::size_t(actor.id()) - 1;
        place >= _registeredActors.size() || _registeredActors[place] != &actor) {
        _registeredActors.push_back(&actor);
        actor.setId(int(_registeredActors.size()));
    } else if (actor.marker == ActorMarker::Registered) {
        throw std::runtime_error("Actor with same Id already exists in registry");
    }
    actor.marker = ActorMarker::Registered;
}

// The parts stay below their actor until they are released, and they are released first.
void ActorManagerService::remove(GameActor& removed, bool immediate) {
    if (removed.marker != ActorMarker::Registered) return;
    removed.object().setActive(false);
    auto& pending = _pendingUnregisterActors;
    const std::size_t first = pending.size();
    auto add = [&](GameActor& actor) {
        actor.marker = ActorMarker::PendingUnregister;
        _context.bindings.removeByActor(actor.label(), actor.id());
        actor.clear();
        actor.endUse();
        pending.push_back(&actor);
    };
    add(removed);
    for (std::size_t i = first; i < pending.size(); ++i) {
        const auto& children = pending[i]->object().children();
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (auto* actor = (*child)->get<GameActor>(); actor && actor->marker == ActorMarker::Registered)
                add(*actor);
    }
    if (immediate) unregisterPendingActors(pending.size() - first);
}

void ActorManagerService::removeByLabel(int label, bool immediate) {
    for (std::size_t i = 0; i < _registeredActors.size(); ++i)
        if (_registeredActors[i]->label() == label) remove(*_registeredActors[i], immediate);
}

void ActorManagerService::removeAll() {
    for (std::size_t i = 0; i < _registeredActors.size(); ++i) remove(*_registeredActors[i]);
    unregisterPendingActors(_pendingUnregisterActors.size());
    _registeredActors.clear();
}

void ActorManagerService::unregisterPendingActors(std::size_t count) {
    for (; count > 0 && !_pendingUnregisterActors.empty(); --count) {
        GameActor& actor = *_pendingUnregisterActors.back();
        _pendingUnregisterActors.pop_back();
        actor.marker = ActorMarker::Unregistered;
        _pools.despawn(actor.object());
    }
}

// A tenth of those that wait, and at least one.
void ActorManagerService::tick() { unregisterPendingActors((_pendingUnregisterActors.size() + 9) / 10); }

GameActor* ActorManagerService::findFirstById(int id) const {
    if (id < 1 || std::size_t(id) > _registeredActors.size()) return nullptr;
    GameActor* actor = _registeredActors[std::size_t(id) - 1];
    return actor->marker == ActorMarker::Registered ? actor : nullptr;
}

std::size_t ActorManagerService::inUse() const {
    return std::size_t(std::ranges::count(_registeredActors, ActorMarker::Registered, &GameActor::marker));
}

}  // namespace level
