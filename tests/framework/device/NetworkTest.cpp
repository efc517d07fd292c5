#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

#include "framework/device/NetworkUtils.h"
#include "framework/device/PictureLoader.h"
#include "platform/data/Resources.h"
#include "platform/scene/Lifetime.h"
#include "tests/support/LoopbackServer.h"
#include "tests/support/StepUntil.h"
#include "tests/support/TemporaryFolder.h"

using namespace framework;

namespace {

TEST(NetworkUtils, HidesWhatNoLogMayHold) {
    platform::HttpForm form;
    form.add("cmd_id", "ping").add("auth_key", "k3y").add("receipt", "r").add("name", "A B");
    std::string shown = NetworkUtils::getFormData(form);
    EXPECT_THAT(shown, testing::AllOf(testing::StartsWith("cmd_id=ping&auth_key="), testing::EndsWith("name=A+B")));
    EXPECT_THAT(shown, testing::Not(testing::HasSubstr("k3y")));
}

TEST(PictureLoader, TakesOnlyWholePictures) {
    TemporaryFolder folder;
    platform::writeFile(folder / "half.png", "\x89PNG\r\n");
    platform::writePng(folder / "whole.png", platform::Pixels(3, 2));
    std::string png = *platform::readFile(folder / "whole.png");
    const std::map<std::string, std::string> files{{"/offer.png", png},
                                                   {"/login.png", "<html>Welcome to our hotel!</html>"}};
    LoopbackServer server([&](const LoopbackServer::Guest& guest) {
        if (auto file = files.find(guest.path()); file != files.end())
            guest.answer(200, file->second);
        else
            guest.wait(std::chrono::minutes(1));
    });

    platform::World world;
    platform::Http http;
    auto& loader = world.root().add<PictureLoader>(http);
    struct Case {
        const char* local;
        const char* path;
        float seconds;      // that pass before anything comes
        int width;          // 0: has failed
        bool isDownloaded;  // the bytes are there to be kept
    };
    for (auto [local, path, seconds, width, isDownloaded] : {
             Case{"whole.png", "unknown.png", 0, 3, false},
             Case{"missing.png", "offer.png", 0, 3, true},
             Case{"half.png", "offer.png", 0, 3, true},
             Case{"missing.png", "login.png", 0, 0, false},
             Case{"missing.png", "unknown.png", 60, 0, false},
         }) {
        SCOPED_TRACE(path);
        int answers = 0;
        loader.loadTextureFromUrl(platform::Lifetime(), server.url("/offer.png"),
                                  [](auto, auto) { FAIL() << "who asked is gone"; });
        loader.loadTextureFromLocalOrUrlPath(loader, folder / local, server.url("/") + path,
                                             [&](auto texture, const auto& bytes) {
                                                 ++answers;
                                                 EXPECT_EQ(texture ? texture->width : 0, width);
                                                 EXPECT_EQ(bytes, isDownloaded ? png : "");
                                             });
        EXPECT_EQ(answers, local == std::string("whole.png"));
        world.step(seconds);
        stepUntil(world, [&] { return http.update(), answers > 0; });
        EXPECT_EQ(answers, 1);
    }
}

}  // namespace
