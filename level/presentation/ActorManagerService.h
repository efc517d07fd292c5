#pragma once

#include <string_view>
#include <vector>

#include "framework/pool/PoolManager.h"
#include "level/core/GameContext.h"
#include "level/presentation/Actors.h"

namespace level {

// Gives out the actors of a level from their pools, and puts them back. An actor that is removed is gone at once, with
// all actors below it; only its way into the pool may take some frames, so that a large removal doesn't hold up one.
class ActorManagerService {
public:
    ActorManagerService(GameContext& context, framework::PoolManager& pools) : _context(context), _pools(pools) {}

    // On the stage, at its origin. Absent when there is no pool of that name, or when its objects have no such actor.
    // Throws when a pool gives out an actor that is still in use.
    template <class Actor>
    Actor* create(std::string_view prefab, bool isActive = true) {
        platform::Object* object = _pools.spawn(prefab, *_context.models.settings.fieldSettings.stage, isActive);
        if (!object) return nullptr;
        Actor* actor = object->get<Actor>();
        if (actor)
            registerActor(*actor);
        else
            _pools.despawn(*object);
        return actor;
    }

    void remove(GameActor& actor, bool immediate = false);  // nothing for one that was removed already
    void removeByLabel(int label, bool immediate);
    void removeAll();  // at once, and forgets their ids
    void unregisterPendingActors(std::size_t count);
    void tick();

    GameActor* findFirstById(int id) const;
    // Those in use.
    template <class Function>
    void forEach(int label, Function function) const {
        for (GameActor* actor : _registeredActors)
            if (actor->marker == ActorMarker::Registered && actor->label() == label) function(*actor);
    }
    std::size_t inUse() const;
    std::size_t pending() const { return _pendingUnregisterActors.size(); }

private:
    void registerActor(GameActor& actor);

    GameContext& _context;
    framework::PoolManager& _pools;
    std::vector<GameActor*> _registeredActors;  // whoever ever was in use, by their ids, which count from 1
    std::vector<GameActor*> _pendingUnregisterActors;
};

// Makes an actor a part of another, at its middle.
inline void addToContainer(GameActor& container, GameActor& actor, float depth) {
    actor.object().setParent(container.object(), platform::Keep::LocalPlace);
    actor.object().setPosition({0, 0, depth});
}

}  // namespace level
