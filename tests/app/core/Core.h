#pragma once

#include <functional>
#include <gmock/gmock.h>
#include <optional>
#include <string>
#include <vector>

#include "platform/device/Device.h"
#include "tests/app/sample/Sample.h"
#include "tests/app/support/HeadlessApp.h"
#include "tests/support/TemporaryFolder.h"

namespace app {

// The core in its scene, with the sample's static data and a new player. What it asks of the rooms above is noted.
struct Core : testing::Test, Uplink {
    TemporaryFolder folder;
    HeadlessApp game{folder};
    DesktopNotifications notifications;
    AppContextInject app{game.context(), game.settings, *this, notifications};

    bool isReachable = true;
    std::vector<std::string> asked;
    std::function<void(std::int64_t)> answerPing;

    Core() {
        game.world().get<platform::Device>().isReachable = [this](const std::string&) { return isReachable; };
        app.clientController.initialize();
        app.sqlGameService.initializeConnection();
        app.staticModel.init(sample::staticData());
        app.staticController.applyData();
        app.playerController.loadLocalPlayer();
    }

    SqlPlayer stored() const { return app.sqlGameService.getPlayer().value(); }

    void socialRewardClaim(int id) override { asked.push_back("social reward " + std::to_string(id)); }
    void tutorialReceiveReward(int id) override { asked.push_back("tutorial reward " + std::to_string(id)); }
    void tutorialCompletedRecord(const TutorialLevel& tutorial) override {
        asked.push_back("tutorial " + std::to_string(tutorial.id));
    }
    void pingServer(std::function<void(std::int64_t)> onComplete) override { answerPing = std::move(onComplete); }
    void sendTutorialComplete() override { asked.push_back("hard tutorial complete"); }
};

}  // namespace app
