#include <gtest/gtest.h>

#include "tests/app/support/HeadlessApp.h"
#include "tests/support/TemporaryFolder.h"

namespace app {
namespace {

TEST(AppContextTest, StartsToTheMenu) {
    TemporaryFolder folder;
    HeadlessApp game(folder);
    game.start();
    EXPECT_EQ(game.app().stateManager.currentStateType(), StateType::Menu);
    EXPECT_TRUE(game.app().clientController.initializeLocalData());
    EXPECT_EQ(game.app().sqlGameService.getPlayer().value().Lives, 5);
}

}  // namespace
}  // namespace app
