#pragma once

#include <map>
#include <optional>

#include "framework/core/BiDictionary.h"

namespace level {

// Which actor shows which tile or element: for each tag (the actor's label), the engine's id and the actor's. A view is
// bound when it is made, and unbound when it returns to its pool.
class BindingService {
public:
    // Refuses a side that is bound already: "Duplicate first 17", "Duplicate second 5".
    void addBinding(int tag, int engineId, int actorId) { _bindings[tag].add(engineId, actorId); }

    std::optional<int> actorOf(int tag, int engineId) const {
        auto found = _bindings.find(tag);
        return found == _bindings.end() ? std::nullopt : found->second.tryGetByFirst(engineId);
    }
    std::optional<int> engineIdOf(int tag, int actorId) const {
        auto found = _bindings.find(tag);
        return found == _bindings.end() ? std::nullopt : found->second.tryGetBySecond(actorId);
    }

    void removeByEngineId(int tag, int engineId) {
        if (auto found = _bindings.find(tag); found != _bindings.end()) found->second.tryRemoveByFirst(engineId);
    }
    void removeByActor(int tag, int actorId) {
        if (auto found = _bindings.find(tag); found != _bindings.end()) found->second.tryRemoveBySecond(actorId);
    }
    void clear() { _bindings.clear(); }

private:
    std::map<int, framework::BiDictionary<int, int>> _bindings;
};

}  // namespace level
