#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/view/UIPopupView.h"

using namespace framework;
using platform::Object;

namespace {

struct ViewTest : testing::Test {
    template <class View>
    View& make(bool active, bool hideOnInitialize) {
        Object& object = world.root().addChild("View");
        object.setActive(active);
        auto view = std::make_unique<View>();
        view->hideOnInitialize = hideOnInitialize;
        for (auto [event, letter] : {std::pair(&UIScreenView::showing, "s"),
                                     {&UIScreenView::showed, "S"},
                                     {&UIScreenView::hiding, "h"},
                                     {&UIScreenView::hided, "H"}})
            listening.push_back(((*view).*event).connect([this, letter] { heard += letter; }));
        View& added = *view;
        object.add(std::move(view));
        return added;
    }

    std::string heard;
    std::vector<platform::Connection> listening;
    platform::World world;
};

TEST_F(ViewTest, AScreenTellsWhenItComesAndGoes) {
    auto& screen = make<UIScreenView>(true, true);
    EXPECT_FALSE(screen.isVisible());
    EXPECT_EQ(heard, "");
    auto early = screen.showing.connect([&] { EXPECT_FALSE(screen.isVisible()); });
    screen.show();
    EXPECT_TRUE(screen.isVisible());
    early.end();
    screen.show();
    EXPECT_EQ(heard, "sSs");
    screen.hide();
    screen.hide();
    EXPECT_FALSE(screen.isVisible());
    EXPECT_EQ(heard, "sSshHhH");
}

TEST_F(ViewTest, WhoHearsThatAScreenComesMaySendItAway) {
    auto& screen = make<UIScreenView>(false, false);
    auto listening = screen.showing.connect([&] { screen.hide(); });
    screen.show();
    EXPECT_FALSE(screen.isVisible());
    listening.end();
    screen.show();
    listening = screen.hiding.connect([&] { screen.show(); });
    screen.hide();
    EXPECT_TRUE(screen.isVisible());
    EXPECT_EQ(heard, "shHsShs");
}

TEST_F(ViewTest, AScreenThatWakesUpWhenItIsShownStays) {
    auto& screen = make<UIScreenView>(false, true);
    screen.show();
    EXPECT_TRUE(screen.isVisible());
    EXPECT_EQ(heard, "sS");
}

TEST_F(ViewTest, AScreenIsWholeBeforeItTellsAndCannotSilenceItself) {
    struct Screen : UIScreenView {
        void initialize() override { isReady = object().child("Content"); }
        void onShowing() override {}
        bool isReady = false;
    };
    auto& screen = make<Screen>(false, false);
    screen.object().setContent([](Object& object) { object.addChild("Content"); });
    auto listening = screen.showing.connect([&] { EXPECT_TRUE(screen.isReady); });
    screen.show();
    EXPECT_EQ(heard, "sS");
}

TEST_F(ViewTest, AnObjectHasOneView) {
    platform::expectExceptions(1);
    std::string log;
    auto listening = platform::listenToLog([&](const platform::LogLine& line) { log += line.text; });
    make<UIWindowView>(true, false).object().add<UIPopupView>();
    EXPECT_THAT(log, testing::HasSubstr("View has two views"));
}

TEST_F(ViewTest, APanelBeginsAsTheSceneLeavesIt) { EXPECT_TRUE(make<UIPanelView>(true, true).isVisible()); }

}  // namespace
