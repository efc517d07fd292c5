#pragma once

#include "app/core/LevelMap.h"

namespace app {

struct AppModelScope;

// The application's one link to the map. The lobby's loading window attaches the map; every operation from `setupMap`
// on needs one.
class MapAdapter {
public:
    MapAdapter(AppModelScope& app, framework::TapwiseInputManager& inputManager)
        : _app(app), _inputManager(inputManager) {}

    // With the node's index.
    platform::Event<int> nodeClicked;
    platform::Event<int> playerArrived;

    void setup(LevelMap& map);
    void clear();
    void subscribe();  // `setup` does
    void unsubscribe();
    int getLevelsCount() const { return _map ? _map->mapNodesCount() : 0; }

    void setupMap();  // the next four
    void setupLevels();
    void setupPlayer();
    void setupFriends();
    void focusToNode();

    void setupUser(const User& user);
    void movePlayer();
    // Shows every node as the results have it, and unlocks the levels behind those that are completed. Saves.
    void someLevelsUpdateMethod();

    float getCameraSize() const { return _map->getCameraSize(); }
    void setEnvironmentBackground(const platform::Picture* background) { _map->setEnvironmentBackground(background); }
    void setEnvironmentCharacter(const platform::Picture* character) { _map->setEnvironmentCharacter(character); }

private:
    int unlockedNode() const;  // capped at the last; below 0 when there is none

    AppModelScope& _app;
    framework::TapwiseInputManager& _inputManager;
    platform::Handle<LevelMap> _map;
    platform::Connection _clicks, _arrivals;
};

}  // namespace app
