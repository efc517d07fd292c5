#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/models/Records.h"
#include "framework/view/UIViewBase.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/ScrollList.h"

namespace ui {

// A row of the leaderboard. The list uses it for one friend after the other.
class FriendsPanelItem : public platform::Component {
public:
    platform::Handle<platform::Image> avatarPhoto;
    platform::Handle<platform::Label> nameText, scoreText;

    void setup(const app::LevelScore& levelScore);
    void setAvatar(const platform::Picture* avatar) { avatarPhoto->picture = avatar; }
    void setScore(int score);  // a negative one changes nothing
    const std::string& itemId() const { return _itemId; }

private:
    std::string _itemId;
};

// The scores of the player and his friends on one level.
class FriendsPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::ScrollList> scroller;
    platform::Template friendPrefab;

    void setData(std::vector<app::LevelScore> data);
    void resetAllFriends() { setData({}); }
    FriendsPanelItem* getFriendItem(std::string_view itemId) const;  // among the rows in sight

private:
    std::vector<app::LevelScore> _data;
};

// What stands in their place for a player who has not logged in.
class ConnectPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Label> message;

    void setMessageText(std::string text) { message->text = std::move(text); }
};

class FriendsScoresPanel : public framework::UIViewBase {
public:
    platform::Handle<FriendsPanel> friendsPanel;
    platform::Handle<ConnectPanel> connectPanel;

    void setup(bool isConnected);
};

const platform::Type& typeOf(const FriendsPanelItem*);
const platform::Type& typeOf(const FriendsPanel*);
const platform::Type& typeOf(const ConnectPanel*);
const platform::Type& typeOf(const FriendsScoresPanel*);

}  // namespace ui
