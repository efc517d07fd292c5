#pragma once

#include <vector>

#include "app/core/LevelMap.h"

namespace ui {

class MapComponent;
class MapEnvironment;
class MapNode;
class MapPlayer;

// The root of the scene "Map": shows the player's progress and his friends on the nodes, and tells of clicks and of the
// avatar's arrival. Levels beyond the last node are left out.
class MapController : public app::LevelMap {
public:
    platform::Handle<MapComponent> mapComponent;
    platform::Handle<MapEnvironment> mapEnvironment;
    platform::Handle<MapPlayer> mapPlayer;

    void initialize(framework::TapwiseInputManager& inputManager) override;
    void release() override;

    void setupCamera(float size) override;
    float getCameraSize() const override;
    void setEnvironmentBackground(const platform::Picture* background) override;
    void setEnvironmentCharacter(const platform::Picture* character) override;

    void setupLevels(const app::Player& player, const std::vector<app::Level>& levels) override;
    void setupPlayer(const app::Player& player) override;
    void setupFriends(const app::Friends& friends) override;
    void setupUser(const app::Player& player, const app::User& user) override;
    void movePlayer(app::Player& player) override;

    int mapNodesCount() const override;
    MapNode& mapNode(int node) const;  // throws where there is none
    void setLevel(int node, int level, app::NodeType type, int starsCount) override;
    void setType(int node, app::NodeType type) override;
    void setPlayerToNode(int node) override;
    void setFocusAtNode(int node) override;

private:
    std::vector<platform::Connection> _nodeEvents;
};
const platform::Type& typeOf(const MapController*);

}  // namespace ui
