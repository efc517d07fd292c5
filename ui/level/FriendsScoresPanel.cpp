#include "ui/level/FriendsScoresPanel.h"

#include "app/core/LocalizationService.h"
#include "platform/scene/Fields.h"
#include "ui/parts/Thousands.h"

namespace ui {

using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(FriendsPanelItem, (), (avatarPhoto, nameText, scoreText))
const Type& typeOf(const FriendsPanelItem*) { return record<FriendsPanelItem>("FriendsPanelItem"); }

BOOST_DESCRIBE_STRUCT(FriendsPanel, (), (scroller, friendPrefab))
const Type& typeOf(const FriendsPanel*) { return record<FriendsPanel>("FriendsPanel"); }

BOOST_DESCRIBE_STRUCT(ConnectPanel, (), (message))
const Type& typeOf(const ConnectPanel*) { return record<ConnectPanel>("ConnectPanel"); }

BOOST_DESCRIBE_STRUCT(FriendsScoresPanel, (), (friendsPanel, connectPanel))
const Type& typeOf(const FriendsScoresPanel*) { return record<FriendsScoresPanel>("FriendsScoresPanel"); }

namespace {

constexpr float cellSize = 178;

}  // namespace

void FriendsPanelItem::setup(const app::LevelScore& levelScore) {
    const app::User& user = *levelScore.user;
    _itemId = user.socialId;
    setAvatar(user.photo);
    nameText->style.font = app::LocalizationService::isSupportedName(user.name) ? "title" : "text";
    nameText->text = user.name;
    setScore(levelScore.score);
}

void FriendsPanelItem::setScore(int score) {
    if (score >= 0) scoreText->text = withThousands(score);
}

void FriendsPanel::setData(std::vector<app::LevelScore> data) {
    _data = std::move(data);
    scroller->setRows({.count = [this] { return int(_data.size()); },
                       .height = [](int) { return cellSize; },
                       .cell = [this](int row) -> platform::Object& {
                           platform::Object& cell = scroller->cellFor(friendPrefab);
                           cell.get<FriendsPanelItem>()->setup(_data[std::size_t(row)]);
                           return cell;
                       }});
}

FriendsPanelItem* FriendsPanel::getFriendItem(std::string_view itemId) const {
    for (const auto& cell : scroller->cells())
        if (auto* item = cell.object->get<FriendsPanelItem>(); item->itemId() == itemId) return item;
    return nullptr;
}

void FriendsScoresPanel::setup(bool isConnected) {
    friendsPanel->setVisible(isConnected);
    connectPanel->setVisible(!isConnected);
}

}  // namespace ui
