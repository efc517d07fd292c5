#pragma once

#include <vector>

#include "app/models/Records.h"
#include "platform/scene/Component.h"

namespace framework {
class TapwiseInputManager;
}

namespace app {

// The map of levels as the application sees it: a component of the scene "Map". A node is its index, which is one
// below the number of its level. Only `MapAdapter` calls it.
class LevelMap : public platform::Component {
public:
    platform::Event<int> mapNodeClicked;
    platform::Event<int> mapNodePlayerArrived;

    virtual void initialize(framework::TapwiseInputManager& inputManager) = 0;
    virtual void release() = 0;

    virtual void setupCamera(float size) = 0;  // 0 when the player has never chosen one
    virtual float getCameraSize() const = 0;
    virtual void setEnvironmentBackground(const platform::Picture* background) = 0;
    virtual void setEnvironmentCharacter(const platform::Picture* character) = 0;

    virtual void setupLevels(const Player& player, const std::vector<Level>& levels) = 0;
    virtual void setupPlayer(const Player& player) = 0;
    virtual void setupFriends(const Friends& friends) = 0;
    virtual void setupUser(const Player& player, const User& user) = 0;  // his photo has come
    virtual void movePlayer(Player& player) = 0;  // walks, if he has to, and clears `isActivateNextLevel`

    virtual int mapNodesCount() const = 0;
    virtual void setLevel(int node, int level, NodeType type, int starsCount) = 0;
    virtual void setType(int node, NodeType type) = 0;
    virtual void setPlayerToNode(int node) = 0;
    virtual void setFocusAtNode(int node) = 0;
};

}  // namespace app
