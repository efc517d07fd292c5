#include "app/core/SceneController.h"

#include <stdexcept>
#include <string>

#include "app/core/AppKeys.h"

namespace app {

platform::Routine SceneController::loadLobbyMap(std::function<void(LevelMap&)> loadedCallback) {
    removeMap();
    const auto load = _map = _scenes.load(std::string(AppScenes::Lobby));
    co_await platform::until([&] { return load->isDone; });

    LevelMap* map = load->scene ? load->scene->find<LevelMap>(platform::Among::All) : nullptr;
    if (!map) throw std::runtime_error("the scene " + std::string(AppScenes::Lobby) + " has no map of levels");
    if (loadedCallback) loadedCallback(*map);
}

platform::Routine SceneController::unloadLobby(std::function<void()> unloadedCallback) {
    removeMap();
    platform::Scenes& scenes = _scenes;
    co_await platform::frame();  // what was destroyed holds its documents until the frame ends
    scenes.forgetUnused();
    if (unloadedCallback) unloadedCallback();
}

void SceneController::removeMap() {
    if (!_map) return;
    _map->isAllowed = false;  // one that is still on its way must not arrive
    if (_map->scene) _map->scene->destroy();
    _map.reset();
}

}  // namespace app
