#include <map>

#include "platform/ui/Control.h"
#include "platform/ui/Element.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Localization.h"
#include "platform/ui/ScrollView.h"
#include "tests/game/PlayedGame.h"

namespace {

using platform::Object;

// What never stands on a popup together. Of each such popup every face lacks something else.
const std::map<std::string, std::vector<std::vector<std::string>>> faces{
    {"LevelTargetPopup", {{"Info/AfterLevel"}, {"Info/PreLevel", "Boosters"}}},
    {"QuitLevelPopup", {{"LoseLife"}, {"DontLoseLife"}}},
    {"ShopPopup", {{"List"}, {"Loading"}}},
    {"InboxMessagesPopup",
     {{"Inbox/Messages", "Inbox/NoMessages"},
      {"Inbox/Messages", "Inbox/NoConnection"},
      {"Inbox/NoMessages", "Inbox/NoConnection"}}},
    {"SocialActivityPopup",
     {{"SocialPoints", "TabButtons", "Tabs/Gifts", "Tabs/Invites", "Tabs/NoFriends"},
      {"SocialPoints", "TabButtons", "Tabs/Gifts", "Tabs/Invites", "Tabs/NotConnected"},
      {"SocialPoints", "TabButtons", "Tabs/Gifts", "Tabs/NoFriends", "Tabs/NotConnected"},
      {"SocialPoints", "TabButtons", "Tabs/Invites", "Tabs/NoFriends", "Tabs/NotConnected"}}},
};

std::vector<std::vector<std::string>> facesOf(const std::string& popup) {
    const auto several = faces.find(popup);
    return several == faces.end() ? decltype(several->second){{}} : several->second;
}

void switchAllOn(Object& object) {
    object.setActive(true);
    for (const auto& child : object.children()) switchAllOn(*child);
}

// The texts and buttons that reach past the panel's sides. What scrolls is cut off at its own edge, and the cross sits
// on the panel's corner.
std::vector<std::string> outgrown(const Object& panel) {
    const float side = panel.get<platform::VerticalLayout>()->smallest.x / 2;  // it would grow with them
    std::vector<std::string> found;
    for (platform::Element* element : panel.findAll<platform::Element>()) {
        const Object& object = element->object();
        auto* label = dynamic_cast<platform::Label*>(element);
        const bool isSeen = label ? !label->text.empty() : object.get<platform::Button>() && object.name() != "Close";
        if (!isSeen || object.findAbove<platform::ScrollView>()) continue;
        const platform::Rect area = label ? label->textArea() : element->rect();
        const auto across = [&](float x) { return panel.toLocal(object.toWorld({x, 0, 0})).x; };
        if (across(area.x) < -side || across(area.right()) > side) found.push_back(object.path());
    }
    return found;
}

// The bar with the lives and coins lies over the popups.
TEST_F(PlayedGame, NoPopupOutgrowsItsPlaceWithAllOnItThatMayBeThere) {
    begin();
    ui().showResourcePanel();
    play("wait 40");
    const Object& canvas = *ui().views.overlay;
    const auto edge = [&](const Object& object, auto side) {
        return canvas.toLocal(object.toWorld({0, side(object.get<platform::Element>()->rect()), 0})).y;
    };
    const float bar = edge(*ui().views.resourcesPanel->object().child("Lifes/Icon"), [](auto rect) { return rect.y; });
    auto& localization = world().get<platform::Localization>();
    for (const std::string& language : localization.languages()) {
        localization.setLanguage(language);
        for (const auto& popup : canvas.child("Popups")->children()) {
            const Object* ribbon = popup->child("Panel/Ribbon");
            if (!ribbon) continue;
            for (const std::vector<std::string>& missing : facesOf(popup->name())) {
                switchAllOn(*popup);
                for (const std::string& part : missing) popup->child("Panel/" + part)->setActive(false);
                play("wait 40");
                EXPECT_LE(edge(*ribbon, [](auto rect) { return rect.top(); }), bar)
                    << popup->name() << " in " << language << " without " << testing::PrintToString(missing);
                EXPECT_THAT(outgrown(*popup->child("Panel")), testing::IsEmpty()) << "in " << language;
                popup->setActive(false);
            }
        }
    }
}

}  // namespace
