#include <chrono>
#include <string>
#include <vector>

#include "Core.h"

namespace app {
namespace {

using namespace testing;
using namespace std::chrono_literals;
using sample::Heard;
using ServicesTest = Core;

TEST_F(ServicesTest, TheNetworkIsSignalledWhenItComesAndGoes) {
    using enum ConnectionModeType;
    Heard states(app.connectionStateChangedSignal);
    Heard modes(app.connectionModeChangedSignal);
    isReachable = false;
    app.clientController.initializeLocalData();
    EXPECT_THAT(app.connectionModel, FieldsAre(false, false, Online));

    isReachable = true;
    game.wait(29s);
    EXPECT_THAT(states, IsEmpty());
    game.wait(40s);  // two checks
    isReachable = false;
    auto checksAgain = app.connectionStateChangedSignal.connect([&](bool) { app.connectionService.checkConnection(); });
    std::string outcome;
    app.connectionService.checkConnection([&] { outcome = "reached"; }, [&] { outcome = "failed"; });
    EXPECT_EQ(outcome, "failed");
    EXPECT_THAT(states, ElementsAre(FieldsAre(true), FieldsAre(false)));
    EXPECT_THAT(modes, ElementsAre(FieldsAre(Online), FieldsAre(Offline)));
}

TEST_F(ServicesTest, AStaticFileThatCantBeReadCountsAsNone) {
    for (const char* text : {R"({"static_version": 3, "shop": [)", "[1, 2]", R"({"other": 1})", ""}) {
        app.clientController.saveLocalStaticConfig(text);
        EXPECT_FALSE(app.clientController.loadLocalStaticConfig()) << text;
    }
}

TEST_F(ServicesTest, OnlyAnAddressThatIsThereIsOpened) {
    std::vector<std::string> opened;
    game.world().get<platform::Device>().open = [&](const std::string& url) { return opened.push_back(url), true; };
    app.clientController.redirectToAppStore();
    app.clientController.openPage("page", "https://example.org");
    EXPECT_THAT(opened, ElementsAre("https://example.org"));
}

TEST_F(ServicesTest, TextsAreComposedAndFallBack) {
    LocalizationService& texts = app.localizationService;
    texts.initialize();
    Heard changes(app.localizationChangedSignal);
    texts.changeCurrentLanguage(SupportedLanguages::Spanish);
    changes.clear();
    auto& table = game.world().get<platform::Localization>();
    table.import("Key,Spanish\npl_title,\"  Nivel \"\n");
    EXPECT_THAT(changes, SizeIs(1));

    EXPECT_EQ(texts.getLevelTargetTitle(12), "Nivel 12");
    EXPECT_EQ(texts.get("nothing"), "NO_TEXT");
    EXPECT_EQ(texts.getOfferTitle("nothing"), texts.get("offer_popup_title_default"));
    EXPECT_EQ(texts.getLoadingStatusText(LoadingStatusType(77)), texts.get("wpp_desc"));
    EXPECT_EQ(texts.getFormattedOfferTime(26h), "2 días");
    EXPECT_EQ(texts.getFormattedOfferTime(5h + 3min + 7s), "05:03:07");
    EXPECT_THAT(texts.getPowerupPurchaseTexts(VirtualResourceType::Coins), FieldsAre("", ""));

    table.setLanguage("Arabic");
    EXPECT_EQ(texts.currentSupportedLanguage(), SupportedLanguages::English);
    EXPECT_EQ(texts.reverseName("Яa😀", true), "😀aЯ");
    EXPECT_TRUE(texts.isSupportedName("Анна"));
    for (const char* name : {"", "a@b", "#1", "R&D"}) EXPECT_FALSE(texts.isSupportedName(name)) << name;
}

TEST_F(ServicesTest, EveryTextThatTheCoreAsksForIsThereInThreeLanguages) {
    LocalizationService& texts = app.localizationService;
    app.tipsModel.setup();
    auto all = [&](SupportedLanguages language) {
        texts.changeCurrentLanguage(language);
        std::vector<std::string> found{texts.getOfferTitle(""), texts.getFriendNamePlaceholder(),
                                       texts.getLevelTargetTitle(1), texts.getFormattedOfferTime(48h)};
        for (const char* key : {"push_d2", "push_d7", "push_life_refill", "push_life_full", "local_notification_text",
                                "gpr_subtitle", "gpr_desc", "mb_facebook_friend"})
            found.push_back(texts.get(key));
        for (const auto& tip : app.tipsModel.tips) found.push_back(texts.get(tip.key));
        for (int status = 0; status <= 9; ++status)
            found.push_back(texts.getLoadingStatusText(LoadingStatusType(status)));
        for (int powerUp = 26; powerUp <= 30; ++powerUp) {
            const auto [name, description] = texts.getPowerupPurchaseTexts(VirtualResourceType(powerUp));
            found.insert(found.end(), {name, description});
        }
        return found;
    };
    const auto english = all(SupportedLanguages::English);  // which stands in for a missing one
    EXPECT_THAT(english, Each(Not(HasSubstr("NO_TEXT"))));
    EXPECT_THAT(all(SupportedLanguages::Russian), Pointwise(Ne(), english));
    EXPECT_THAT(all(SupportedLanguages::Spanish), Pointwise(Ne(), english));
}

TEST_F(ServicesTest, EveryLocationHasItsPicturesAndColours) {
    app.environmentModel.setup();
    ASSERT_THAT(app.environmentModel.inGameEnvironments, SizeIs(12));
    for (const InGameEnvironment& place : app.environmentModel.inGameEnvironments) {
        EXPECT_TRUE(app.spriteProvider.get(place.headerSprite) && app.spriteProvider.get(place.footerSprite));
        EXPECT_NE(app.colorProvider.get(place.catRimColor), app.colorProvider.get("nothing")) << place.number;
    }
    EXPECT_TRUE(app.player().photo);
    EXPECT_FALSE(app.spriteProvider.get("nothing") || app.prefabProvider.get("nothing"));
    EXPECT_EQ(SpriteProvider::getBoosterSpriteKey(BoosterType::Super), "boosters_super");
}

TEST_F(ServicesTest, TheBufferIsThereOnlyWhereTheEnvironmentAllowsIt) {
    const OfflineCommandData record{5, "g101"};
    OfflineService& offline = app.offlineService;
    offline.initialize(folder, {.isEnabled = false});
    offline.tryAddOfflineCommandResult(record);
    EXPECT_TRUE(offline.isEmptyBuffer());
    EXPECT_FALSE(std::filesystem::exists(folder / "Data"));

    offline.initialize(folder, {.isEnabled = true});
    offline.tryAddOfflineCommandResult(record);
    offline.release();
    offline.initialize(folder, {.isEnabled = true});
    EXPECT_EQ(offline.oldestRecord(), record);
}

struct StatesTest : Core {
    StateManager& states = app.stateManager;

    StatesTest() { states.initialize(app.uiManager); }
};

TEST_F(StatesTest, OneStateIsOnWithItsWindow) {
    using enum StateType;
    auto& window = game.context().object().addChild("Window").add<framework::UIWindowView>();
    states.getState(Lobby)->window = window;
    EXPECT_TRUE(states.isStateActive(Preloader));

    for (StateType type : {Menu, Lobby, Lobby, Preloader}) states.activate(type);
    EXPECT_THAT(states.statesHistory(), ElementsAre(Menu, Lobby, Lobby));
    EXPECT_THAT(std::tuple(states.currentStateType(), states.previousStateType()), FieldsAre(Lobby, Lobby));
    for (const auto& state : states.states) EXPECT_EQ(state->object().isActive(), state->stateType == Lobby);
    EXPECT_EQ(app.uiManager.currentWindow(), &window);
}

TEST_F(StatesTest, ADelayedSwitchGoesWithWhoeverStartedIt) {
    auto& leaving = game.world().root().addChild("Leaving").add<State>();
    leaving.start(states.activateWithDelay(StateType::InGame, 1));
    app.host.start(states.activateWithDelay(StateType::Lobby, 1.5f));
    leaving.object().setActive(false);
    game.wait(1s);
    EXPECT_THAT(states.statesHistory(), IsEmpty());
    game.wait(1s);
    EXPECT_THAT(states.statesHistory(), ElementsAre(StateType::Lobby));
}

}  // namespace
}  // namespace app
