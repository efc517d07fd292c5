#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

#include "framework/view/UIManager.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/data/Rng.h"
#include "platform/ui/Element.h"

using namespace framework;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float frame = 1 / 8.f;

struct UIManagerTest : testing::Test {
    template <class View>
    View& make(const char* name) {
        auto& view = world.root().addChild(name).template add<View>();
        view.object().setActive(false);
        for (auto [event, word] : {std::pair(&UIScreenView::showing, " showing"),
                                   {&UIScreenView::showed, " showed"},
                                   {&UIScreenView::hiding, " hiding"},
                                   {&UIScreenView::hided, " hided"}})
            listening.push_back(
                (view.*event).connect([this, name, word] { heard.push_back(std::string(name) + word); }));
        return view;
    }
    UIPopupView& popup(const char* name, float closeLength = 0) {
        auto& popup = make<UIPopupView>(name);
        platform::Clip clip;
        clip.length = closeLength;
        popup.object().add<platform::ClipPlayer>().clips["close"] = std::make_shared<platform::Clip>(clip);
        return popup;
    }
    void wait(float seconds) {
        for (float time = 0; time < seconds; time += frame) world.step(frame);
    }
    std::vector<std::string> told() { return std::exchange(heard, {}); }
    auto open() { return manager.currentWindowPopups(); }

    platform::World world;
    UIManager& manager = world.root().add<UIManager>();
    std::vector<std::string> heard;
    std::vector<platform::Connection> listening;
    UIWindowView& window = make<UIWindowView>("W");
    UIWindowView& other = make<UIWindowView>("V");
    UIPopupView &a = popup("a", 0.5f), &b = popup("b", 0.5f), &plain = popup("plain"), &modal = popup("modal");
};

TEST_F(UIManagerTest, APopupTakesThePlaceOfThoseBelowUntilItCloses) {
    modal.isModalPopup = true;
    manager.show(&a);
    manager.show(&modal);
    EXPECT_THAT(open(), ElementsAre(&a, &modal));
    EXPECT_EQ(modal.object().order(), a.object().order() + 1);

    manager.show(&plain);
    EXPECT_THAT(open(), ElementsAre(&plain));
    EXPECT_TRUE(a.isVisible() && a.object().get<platform::ClipPlayer>()->isPlaying());  // its close clip
    wait(0.5f);
    EXPECT_FALSE(a.isVisible());
    EXPECT_FALSE(modal.isVisible());

    manager.hide(&plain);
    EXPECT_THAT(open(), ElementsAre(&a));
    EXPECT_TRUE(a.isVisible() && a.isOpenedFromHistroy);
    manager.hide(&a);
    EXPECT_FALSE(manager.hasOpenedPopups());
    wait(0.5f);
    EXPECT_FALSE(a.isOpenedFromHistroy || modal.isVisible());  // a modal one is not remembered
}

// Or the map would flash up between two popups. The clips would have the darkness gone by then.
TEST_F(UIManagerTest, TheDarknessStaysWhileAPopupGivesWayToTheOneBelow) {
    const auto addFader = [](UIPopupView& popup) -> platform::Element& {
        return popup.object().addChild("Fader").add<platform::Element>();
    };
    platform::Element &above = addFader(a), &below = addFader(b);
    manager.show(&b);
    manager.show(&a);
    wait(0.5f);
    above.opacity = below.opacity = 0;
    manager.hide(&a);
    wait(frame);
    EXPECT_EQ(above.opacity, 1);
    wait(0.5f);
    EXPECT_TRUE(b.isVisible());
    EXPECT_EQ(below.opacity, 1);

    below.opacity = 0;
    manager.hide(&b);
    wait(frame);
    EXPECT_EQ(below.opacity, 0) << "nothing comes after it";
}

TEST_F(UIManagerTest, ABlockerLetsNoOtherPopupOpen) {
    auto& panel = make<UIPanelView>("panel");
    manager.show(&plain);
    plain.isBlocker = true;
    told();
    manager.show(&a);
    manager.show(&plain);
    EXPECT_THAT(told(), IsEmpty());
    manager.show(&panel);
    EXPECT_THAT(told(), ElementsAre("panel showing", "panel showed"));
    manager.hideCurrentPopup();
    manager.show(&a);
    EXPECT_EQ(manager.getCurrentPopup(), &a);
}

TEST_F(UIManagerTest, APopupThatOpensAgainWhileItClosesStays) {
    manager.show(&a);
    manager.hide(&a);
    told();
    manager.show(&a);
    EXPECT_THAT(told(), ElementsAre("a hiding", "a hided", "a showing", "a showed"));
    wait(1);
    EXPECT_TRUE(a.isVisible());

    // The same when it comes back because the one above it has gone.
    manager.show(&plain);
    manager.hide(&plain);
    EXPECT_TRUE(a.isOpenedFromHistroy);
    wait(1);
    EXPECT_TRUE(a.isVisible());
    EXPECT_THAT(open(), ElementsAre(&a));
}

TEST_F(UIManagerTest, APopupThatIsOpenedAgainFromBelowComesBackOnlyOnce) {
    for (UIPopupView* popup : {&plain, &a, &plain}) manager.show(popup);
    manager.hide(&plain);
    EXPECT_THAT(open(), ElementsAre(&a));
    manager.hide(&a);
    wait(1);
    EXPECT_THAT(open(), IsEmpty());
}

TEST_F(UIManagerTest, NoOldPopupOpensOverANewWindow) {
    manager.show(&a);
    manager.show(&window);
    EXPECT_THAT(open(), ElementsAre(&a));  // a notice from before there was any window
    manager.show(&b);
    manager.hide(&b);  // the list is empty, a waits in the history, and b's close clip still plays
    manager.show(&other);
    wait(1);
    EXPECT_FALSE(a.isVisible() || b.isVisible() || window.isVisible());
    EXPECT_TRUE(other.isVisible());
    EXPECT_EQ(manager.currentWindow(), &other);
}

TEST_F(UIManagerTest, HandlersMayOpenOthersAndViewsMayBeDestroyed) {
    manager.show(&plain);
    listening.push_back(plain.hided.connect([&] { manager.show(&b); }));
    manager.show(&a);  // hides `plain`, which opens `b` in place of `a`
    EXPECT_THAT(open(), ElementsAre(&b));
    EXPECT_FALSE(a.isVisible());
    b.object().destroy();
    EXPECT_FALSE(manager.hasOpenedPopups());
    manager.show(&a);
    a.object().destroy();
    manager.show(&window);
    wait(1);
    EXPECT_THAT(open(), IsEmpty());
}

TEST_F(UIManagerTest, ACommonPopupStandsBesideTheOthers) {
    manager.show(&window);
    manager.show(&a);
    manager.showPopup(&plain, true);
    manager.show(&b);
    wait(1);
    EXPECT_TRUE(plain.isVisible() && b.isVisible());
    EXPECT_THAT(manager.commonPopups(), ElementsAre(&plain));
    EXPECT_THAT(open(), ElementsAre(&b));
    manager.hide(&plain);
    EXPECT_THAT(manager.commonPopups(), IsEmpty());
    EXPECT_FALSE(plain.isVisible());

    manager.hide(&window);
    EXPECT_FALSE(window.isVisible() || a.isVisible() || b.isVisible());
    manager.show(&a);
    manager.hide(&a);  // its close clip plays
    manager.initialize();
    EXPECT_FALSE(a.isVisible());
    EXPECT_EQ(manager.currentWindow(), nullptr);
}

// Ten thousand steps of a hasty player and of an application that shows and hides as it likes.
TEST_F(UIManagerTest, StaysSoundWhateverHappens) {
    modal.isModalPopup = true;
    UIPopupView& loading = popup("loading", 0.25f);
    loading.isBlocker = true;
    std::vector<UIPopupView*> popups = {&a, &b, &plain, &modal, &loading, &popup("reward", 0.125f)};
    std::vector<UIWindowView*> windows = {&window, &other};

    // What the player is to see again: it was shown, and nobody has closed it. A modal one is forgotten when
    // another popup takes its place.
    std::map<UIPopupView*, bool> isWanted, isShown;
    for (UIPopupView* popup : popups) {
        listening.push_back(popup->showing.connect([&, popup] {
            isWanted[popup] = true;
            if (popup != &modal) isWanted[&modal] = false;
        }));
        listening.push_back(popup->showed.connect([&, popup] {
            EXPECT_FALSE(isShown[popup]) << "shown twice";
            isShown[popup] = true;
        }));
        listening.push_back(popup->hided.connect([&, popup] { isShown[popup] = false; }));
    }
    listening.push_back(plain.hided.connect([&] { manager.show(popups.back()); }));
    platform::Rng random(5);
    listening.push_back(b.hided.connect([&] {
        if (random.below(4) == 0) manager.show(windows[std::size_t(random.below(2))]);
    }));
    for (UIWindowView* window : windows) listening.push_back(window->showing.connect([&] { isWanted.clear(); }));

    auto back = [&] {
        isWanted[manager.getCurrentPopup()] = false;
        manager.hideCurrentPopup();
    };
    manager.show(&window);
    for (int step = 0; step < 10'000 && !HasFailure(); ++step) {
        UIPopupView* top = manager.getCurrentPopup();
        UIPopupView* popup = popups[std::size_t(random.below(int(popups.size())))];
        told();
        switch (random.below(8)) {
            case 0:
            case 1:
            case 2:
                manager.show(popup);
                EXPECT_TRUE(!top || !top->isBlocker || told().empty());
                break;
            case 3:
                isWanted[popup] = false;
                manager.hide(popup);
                break;
            case 4: back(); break;
            case 5: wait(frame * float(random.below(6))); break;
            case 6:
                if (random.below(4) > 0) break;
                manager.show(windows[std::size_t(random.below(2))]);
                EXPECT_THAT(open(), IsEmpty());
                for (UIPopupView* popup : popups) EXPECT_FALSE(popup->isVisible());
                break;
            case 7:
                // Whoever closes one popup after the other sees all of them again.
                if (random.below(8) > 0) break;
                for (wait(1); manager.hasOpenedPopups(); wait(1)) back();
                for (UIPopupView* popup : popups)
                    EXPECT_FALSE(isWanted[popup] || popup->isVisible()) << popup->object().name();
                break;
        }
        for (UIPopupView* popup : popups) EXPECT_EQ(popup->isVisible(), isShown[popup]) << popup->object().name();
        for (UIPopupView* popup : open()) EXPECT_TRUE(popup->isVisible()) << popup->object().name();
        for (UIWindowView* window : windows) EXPECT_EQ(window->isVisible(), window == manager.currentWindow());
        if (HasFailure()) std::cout << "in step " << step << '\n';
    }
}

}  // namespace
