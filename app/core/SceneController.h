#pragma once

#include <functional>

#include "app/core/LevelMap.h"
#include "platform/scene/Scenes.h"

namespace app {

// Brings the map's scene and takes it away. The caller starts the routines on a component of his own; one that is
// stopped calls nobody.
class SceneController {
public:
    explicit SceneController(platform::Scenes& scenes) : _scenes(scenes) {}

    platform::Routine loadLobbyMap(std::function<void(LevelMap&)> loadedCallback);
    platform::Routine unloadLobby(std::function<void()> unloadedCallback);
    void unloadUnusedAssets() { _scenes.forgetUnused(); }
    void release() { removeMap(); }

private:
    void removeMap();

    platform::Scenes& _scenes;
    std::shared_ptr<platform::SceneLoad> _map;
};

}  // namespace app
