#include <filesystem>
#include <functional>
#include <initializer_list>
#include <string>
#include <vector>

#include "game/steps/Journey.h"
#include "platform/program/Sight.h"
#include "tests/game/PlayedGame.h"
#include "tests/support/TimeZone.h"
#include "tools/soak/game/RealGame.h"

namespace {

struct Journey : PlayedGame {
    // By the program itself. Where a script fails, the end of its log is thrown.
    void playDays(std::initializer_list<int> days) {
        for (int day : days) tools::runRealGame(game::journeyDay(day, folder));
    }

    // What the server tells him at one more start.
    void expectWonUpTo(int last) {
        begin({"--date", "2026-05-09T09:00"});
        play("rest");
        for (const app::Location& place : app().levelModel.locations)
            for (const app::Level& level : place.levels)
                EXPECT_EQ(level.isCompleted(), level.number <= last) << level.number;
    }

    const TimeZone zone{"UTC"};  // elsewhere a wait for lives may pass midnight, and bring one more bonus
};

TEST_F(Journey, ToLevelTen) {
    playDays({1, 2});
    expectWonUpTo(10);
}

// Too long for the sanitizers and for every day, so only .ci/run asks for it.
TEST_F(Journey, DISABLED_ToTheEndOfTheMap) {
    playDays({1, 2, 3, 4, 6, 7});
    EXPECT_FALSE(std::filesystem::exists(folder / "outside/store.json")) << "he has paid for nothing";
    playDays({8});
    EXPECT_TRUE(std::filesystem::exists(folder / "outside/store.json"));
    expectWonUpTo(60);
}

TEST_F(Journey, IsTheSameFrameByFrameWithTheSameSeedAndDate) {
    options.clear();
    const auto film = [&] {
        end();
        for (const auto& file : std::filesystem::directory_iterator(folder)) std::filesystem::remove_all(file);
        begin();
        std::vector<std::size_t> frames;
        const platform::Connection filming = world().frameEnd.connect([&] {
            std::size_t hash = 0;
            for (const platform::Visible* seen : world().root().findAll<platform::Visible>()) {
                const platform::Vec3 place = seen->object().worldPosition();
                hash = hash * 31 + std::hash<float>()(place.x + 3 * place.y + seen->object().rotation());
            }
            frames.push_back(hash);
        });
        play("travel to 2");
        return frames;
    };
    EXPECT_TRUE(film() == film());
}

}  // namespace
