#include <algorithm>
#include <map>
#include <ostream>
#include <set>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "level/core/EffectAnimation.h"
#include "level/core/EntityLabels.h"
#include "level/tasks/ActionPackageTask.h"
#include "platform/audio/AudioMonitor.h"
#include "tests/game/ingame/PlayedLevel.h"

using namespace testing;
using namespace level::EntityLabels;
using engine::TypePower;

namespace {

using Names = std::vector<std::string>;

// What the field's tasks sound like. A name that ends in "_" goes on with the layer that is hit.
const std::map<int, std::string> soundOfLabel{
    {CorrectSwapInputTask, "correct_swap"},
    {IdleSwapInputTask, "idle_swap"},
    {ShuffleTask, "shuffling"},
    {HVHVComboTask, "hvhv_combo_activation"},
    {HVBComboTask, "hvb_combo_activation"},
    {HVSComboTask, "hvs_combo_activation"},
    {BBComboTask, "bb_combo_activation"},
    {BSComboTask, "bs_combo_activation"},
    {SSComboTask, "ss_combo_activation"},
    {RemoveOnePowerupTask, "remove_one_powerup_activation"},
    {RemoveLinePowerupTask, "remove_line_powerup_activation"},
    {Remove3Group3x3PowerupTask, "remove_3_group_powerup_activation"},
    {SwapTwoPowerupTask, "swap_powerup_activation"},
    {ShufflePowerupTask, "shuffle_powerup_activation"},
    {FallingBounceAnimation, "falling_bounce"},
    {HintAnimation, "possible_match_hint"},
    {BaseDestructionEffect, "base_destruction_"},
    {LockDestructionEffect, "lock_destruction"},
    {StoneDestructionEffect, "stone_destruction_"},
    {FreezeDestructionEffect, "freeze_destruction_"},
    {StopperDestructionEffect, "stopper_destruction_"},
    {PlagueDestructionEffect, "plague_destruction"},
    {PlagueAppearanceEffect, "plague_appearance"},
    {HVBoosterAppearanceEffect, "hv_booster_appearance"},
    {BBoosterAppearanceEffect, "b_booster_appearance"},
    {SBoosterAppearanceEffect, "s_booster_appearance"},
    {HVBoosterActivationEffect, "hv_booster_activation"},
    {BBoosterActivationEffect, "b_booster_activation"},
    {SBoosterActivationEffect, "s_booster_activation"},
};

std::string soundOf(const level::TaskBase& task) {
    if (task.label() >= Match3Task && task.label() <= Match5Task) {
        const engine::Package& match = *dynamic_cast<const level::ActionPackageTask&>(task).package();
        if (match.packageState == engine::PackageState::ACTIVE) return "active_match";
        if (match.packageState != engine::PackageState::PASSIVE) return "";
        return "passive_match_" + std::to_string(std::min(match.packageIndex + 1, 8));
    }
    const auto found = soundOfLabel.find(task.label());
    if (found == soundOfLabel.end()) return "";
    if (!found->second.ends_with('_')) return found->second;
    return found->second + std::to_string(dynamic_cast<const level::EffectAnimation&>(task).level());
}

bool isOfTheField(const std::string& name) {
    return name.starts_with("star_") || name == "active_match" || name.starts_with("passive_match_") ||
           std::ranges::any_of(soundOfLabel, [&](const auto& row) { return name.starts_with(row.second); });
}

// The game with an ear on its loudspeaker. Whatever a test plays, the field's sounds have to be those of its tasks
// and stars, each in the frame of its cause: none missing, and none besides.
class Sounds : public PlayedLevel {
protected:
    using Log = std::multiset<std::pair<double, std::string>>;

    void listen() {
        world().root().add<platform::AudioMonitor>().began.connect(_ear, [this](const platform::Sound& sound) {
            _heard.push_back(sound.name());
            if (isOfTheField(sound.name())) _played.emplace(world().time(), sound.name());
        });
        events().taskRunningSignal.connect(_ear, [this](level::TaskBase& task) {
            if (const std::string name = soundOf(task); !name.empty()) _due.emplace(world().time(), name);
        });
        events().playerScoresCountChangedSignal.connect(_ear, [this](int, bool isNew, const auto& stars, bool) {
            if (isNew) _due.emplace(world().time(), "star_appearance_" + std::to_string(stars.back() + 1));
        });
    }
    void listenIn(int level) {
        enter(level);
        listen();
    }
    void TearDown() override {
        EXPECT_THAT(_played, ContainerEq(_due));
        end();
    }

    // What begins while the script plays, in its order.
    Names hear(const std::string& script) {
        play(script);
        return std::exchange(_heard, {});
    }

    // The script that swaps two such boosters. It strews them over the board until two are neighbours.
    std::string combine(TypePower one, TypePower other) {
        for (int round = 0; round < 20; ++round) {
            level::BoostersToPlace boosters;
            ++boosters[one];
            ++boosters[other];
            game().placeBoosters(boosters);
            play("wait 2 \n play 0");
            const engine::Board& board = game().context().core.core().field();
            const auto holds = [&](int row, int column, TypePower power) {
                const engine::Element* element = board.findElement({row, column});
                return element && element->power == power && element->has(engine::canSwap);
            };
            for (int row = 0; row < engine::maxSide; ++row)
                for (int column = 0; column < engine::maxSide; ++column)
                    for (const auto& [toRow, toColumn] :
                         {std::pair(row, column + 1), {row, column - 1}, {row + 1, column}, {row - 1, column}})
                        if (holds(row, column, one) && holds(toRow, toColumn, other))
                            return "swap " + cell(row, column) + ' ' + cell(toRow, toColumn);
        }
        throw std::runtime_error("no two of them have become neighbours");
    }

private:
    static std::string cell(int row, int column) { return std::to_string(row) + ',' + std::to_string(column); }

    platform::Lifetime _ear;
    Names _heard;
    Log _played, _due;
};

TEST_F(Sounds, FromTheStartWindowThroughAWinAndBackToTheMap) {
    beginAsPlayer(6);
    listen();
    const auto quiet = keepLobbyQuiet();
    EXPECT_THAT(hear("tap PlayGuest \n wait for LobbyWindow \n wait 120"), IsSupersetOf({"common_click", "map_music"}));
    EXPECT_THAT(hear("tap Level6 \n wait for LevelTargetPopup"), Contains("popup_open"));
    EXPECT_THAT(hear("tap Buttons/Play \n wait for InGameWindow \n play 0"),
                IsSupersetOf({"common_click", "popup_close", "character_ingame_idle", "game_music"}));
    EXPECT_THAT(
        hear("play \n wait for LevelTargetPopup"),
        AllOf(Contains("level_win").Times(1), Contains("character_ingame_victory_v1").Times(1),
              Contains("character_ingame_victory_v2").Times(1),
              IsSupersetOf({"correct_swap", "active_match", "passive_match_8", "falling_bounce", "star_appearance_1",
                            "star_appearance_2", "star_appearance_3", "emotional_text_appearance"})));
    EXPECT_THAT(hear("wait 240"), UnorderedElementsAre("win_music", "app_win_star1", "app_win_star2", "app_win_star3"));
    EXPECT_THAT(hear("tap Buttons/Next \n wait for LobbyWindow \n wait 300"),
                IsSupersetOf({"map_music", "level_unlocked"}));
}

TEST_F(Sounds, TheStartWindowHasItsMusic) {
    begin();
    EXPECT_TRUE(app().soundController.isMusicPlaying("lobby_music"));
}

TEST_F(Sounds, OfHesitatingAndOfGivingUp) {
    listenIn(10);
    EXPECT_THAT(hear("wait 900"), IsSupersetOf({"possible_match_hint", "character_ingame_waiting"}));
    EXPECT_THAT(hear("tap Hud/Tilmo \n wait 2"), Contains("character_ingame_tap"));
    EXPECT_THAT(hear("swap 0,0 0,1 \n wait 2 \n play 0"), AllOf(Contains("idle_swap"), Not(Contains("correct_swap"))));
    leaveMoves(1);
    hear("play badly \n wait for OutOfMovesPopup");
    EXPECT_THAT(hear("tap OutOfMovesPopup/Panel/Close \n wait for Buttons/Retry \n wait 60"),
                AllOf(Contains("close_click").Times(1), Contains("lose_music")));
}

TEST_F(Sounds, BoughtMovesLeaveTheMusicAlone) {
    listenIn(10);
    leaveMoves(1);
    hear("play badly \n wait for OutOfMovesPopup");
    EXPECT_THAT(hear("tap OutOfMovesPopup/Panel/PlayOn \n wait for PurchaseSuccessPopup \n wait 120"),
                Not(Contains(EndsWith("_music"))));
}

TEST_F(Sounds, OfAShuffle) {
    listenIn(10);
    game().actions().processShuffle();
    EXPECT_THAT(hear("wait 120"), IsSupersetOf({"shuffling", "emotional_text_appearance"}));
}

TEST_F(Sounds, APowerUpIsTakenUpSwungUsedAndPutAway) {
    listenIn(25);
    givePowerUps(1);
    const struct {
        std::string name, use, voice, sound;
    } powerUps[] = {
        {"RemoveOne", "touch 4,4", "character_ingame_hammer", "remove_one_powerup_activation"},
        {"RemoveLine", "swap 4,3 4,4", "character_ingame_teeth", "remove_line_powerup_activation"},
        {"SwapTwo", "touch 2,1 \n touch 4,6", "character_ingame_paw", "swap_powerup_activation"},
        {"Remove3Area3x3", "touch 4,4", "character_ingame_popper", "remove_3_group_powerup_activation"},
        {"Shuffle", "touch 4,4", "character_ingame_whisk", "shuffle_powerup_activation"},
    };
    for (const auto& [name, use, voice, sound] : powerUps) {
        Names heard = hear("tap Powerups/" + name + "\n" + use + "\n wait 2 \n play 0");
        std::erase_if(heard, [&](const std::string& one) { return one != voice && one.find("powerup") == one.npos; });
        EXPECT_THAT(heard, ElementsAre("powerup_enabled", voice, _, _)) << name;
        EXPECT_THAT(heard, IsSupersetOf(Names{sound, "powerup_canceled"})) << name;
    }
}

struct Combination {
    TypePower one, other;
    Names sounds;
};
void PrintTo(const Combination& combination, std::ostream* out) { *out << combination.sounds.front(); }
class SoundsOfTwoBoosters : public Sounds, public WithParamInterface<Combination> {};

TEST_P(SoundsOfTwoBoosters, AreHeard) {
    listenIn(25);
    EXPECT_THAT(hear(combine(GetParam().one, GetParam().other) + "\n wait 240"), IsSupersetOf(GetParam().sounds));
}

constexpr TypePower line = TypePower::BOOSTER_LINE_HOR, bomb = TypePower::BOOSTER_BOMB_3x3,
                    super = TypePower::BOOSTER_SUPER;
INSTANTIATE_TEST_SUITE_P(
    Each, SoundsOfTwoBoosters,
    Values(Combination{line, line, {"hvhv_combo_activation", "hv_booster_appearance", "character_ingame_combo"}},
           Combination{line, bomb, {"hvb_combo_activation", "b_booster_appearance"}},
           Combination{line, super, {"hvs_combo_activation", "s_booster_appearance", "hv_booster_activation"}},
           Combination{bomb, bomb, {"bb_combo_activation"}},
           Combination{bomb, super, {"bs_combo_activation", "b_booster_activation"}},
           Combination{super, super, {"ss_combo_activation", "s_booster_activation", "emotional_text_appearance"}}));

struct Obstacles {
    int level;
    std::string script;
    Names sounds;
};
void PrintTo(const Obstacles& obstacles, std::ostream* out) { *out << "level " << obstacles.level; }
class SoundsOfALevel : public Sounds, public WithParamInterface<Obstacles> {};

TEST_P(SoundsOfALevel, AreHeard) {
    listenIn(GetParam().level);
    EXPECT_THAT(hear(GetParam().script), IsSupersetOf(GetParam().sounds));
}

INSTANTIATE_TEST_SUITE_P(
    Each, SoundsOfALevel,
    Values(Obstacles{25,
                     "play 10",
                     {"passive_match_1", "passive_match_2", "passive_match_3", "passive_match_4", "passive_match_5",
                      "passive_match_6", "passive_match_7", "character_ingame_booster"}},
           Obstacles{34, "play 10", {"lock_destruction", "plague_destruction"}},
           Obstacles{32, "play badly 6", {"plague_appearance"}},
           Obstacles{50,
                     "play 18",
                     {"base_destruction_1", "base_destruction_2", "base_destruction_3", "freeze_destruction_1",
                      "freeze_destruction_2", "freeze_destruction_3"}},
           Obstacles{53,
                     "play 18",
                     {"stone_destruction_1", "stone_destruction_2", "stone_destruction_3", "stopper_destruction_1",
                      "stopper_destruction_2", "stopper_destruction_3"}}));

}  // namespace
