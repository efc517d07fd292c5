/*
 * Tests what the platform layer asks of the machine: stored preferences, the data folder, opening
 * addresses, the network, the clipboard, hardware facts and the frame rate. Files go to a
 * temporary folder, while the environment is changed for the whole process.
 */
#include <SDL.h>
#include <chrono>
#include <cstdlib>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

#include "platform/data/Resources.h"
#include "platform/device/Device.h"
#include "platform/scene/World.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using namespace platform;
namespace fs = std::filesystem;

class DeviceTest : public testing::Test {
protected:
    TemporaryFolder folder;
};

TEST_F(DeviceTest, RemembersPreferencesBetweenRuns) {
    // This object is gone at the end of the line, so what the next one knows can only come from
    // the file.
    Preferences(folder / "preferences.json").set("language", "Español \"es\"");
    {
        Preferences next(folder / "preferences.json");
        EXPECT_EQ(next.get("language"), "Español \"es\"");
        EXPECT_EQ(next.get("other"), std::nullopt);
        next.set("other", "1");
        next.clear();
    }
    EXPECT_EQ(Preferences(folder / "preferences.json").get("language"), std::nullopt);
    writeFile(folder / "preferences.json", "{\"language\":");  // a damaged file costs the preferences, not the start
    EXPECT_EQ(Preferences(folder / "preferences.json").get("language"), std::nullopt);
}

TEST_F(DeviceTest, KeepsToTheDesktopsDataFolder) {
    setenv("XDG_DATA_HOME", folder.c_str(), 1);
    // Normalising evens out doubled slashes but keeps one at the end, so the returned path has to
    // end in a slash.
    EXPECT_EQ(persistentFolder("gem game").lexically_normal(), (folder / "gem game/").lexically_normal());
    EXPECT_TRUE(fs::is_directory(folder / "gem game"));
}

TEST_F(DeviceTest, OpensAddressesWithoutAShell) {
    // In place of the desktop's own program stands one that writes down what it was given.
    fs::path program = folder / "xdg-open";
    // Writes a bar after every argument, so an address that was split up would show more than one.
    writeFile(program, "#!/bin/sh\nprintf '%s|' \"$@\" >> '" + (folder / "opened").string() + "'\n");
    fs::permissions(program, fs::perms::owner_all);
    // The folder goes to the front of the PATH, so this program is found before the desktop's.
    setenv("PATH", (folder.string() + ':' + getenv("PATH")).c_str(), 1);

    // A shell would act on the &, the semicolon, the $() and the backquotes; they have to arrive
    // unchanged.
    std::string address = "https://example.org/?a=1&b=$(reboot);`reboot`";
    EXPECT_TRUE(openAddress(address));
    // Other schemes, something that looks like an option, an address with a blank in it, and
    // nothing at all.
    for (const char* refused : {"file:///etc/passwd", "--help", "https://example.org/ --x", "javascript:alert(1)", ""})
        EXPECT_FALSE(openAddress(refused)) << refused;
    std::string opened;
    // The program runs on its own, so the test waits up to 6000 times 10 ms, a minute, until the
    // closing bar shows that the writing is done.
    for (int tries = 0; tries < 6000 && !opened.ends_with('|'); ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        opened = readFile(folder / "opened").value_or("");
    }
    EXPECT_EQ(opened, address + '|');
}

TEST_F(DeviceTest, ReachesAServerOnThisMachineWithoutANetwork) {
    for (const char* server : {"http://127.0.0.1:8080/game", "localhost", "http://localhost/x", "http://[::1]:80/"})
        EXPECT_TRUE(isNetworkReachable(server)) << server;
    // This name only begins like localhost, so it has to get the same answer as the general
    // question.
    EXPECT_EQ(isNetworkReachable("https://localhost.example.org/"), isNetworkReachable());
}

TEST_F(DeviceTest, HasAClipboardEvenWithoutAScreen) {
    // SDL's dummy driver gives a video system, and with it a clipboard, on a machine without a
    // screen.
    SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    setClipboard("local id");
    EXPECT_EQ(clipboard(), "local id");
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    setClipboard("nowhere to go");  // no error
    EXPECT_EQ(clipboard(), "");
}

TEST_F(DeviceTest, KnowsItsFactsAndTheFrameRate) {
    World world;
    Device& device = world.root().add<Device>(folder);
    EXPECT_GT(device.facts().processors, 0);
    EXPECT_GT(device.facts().memoryMb, 0);
    for (const std::string* text : {&device.facts().model, &device.facts().operatingSystem, &device.facts().processor})
        EXPECT_THAT(*text, testing::Not(testing::IsEmpty()));
    // 62 steps of 1/30 s are a little over two seconds of game time. The loop runs far quicker
    // than that, so the rate has to come from the steps and not from a clock.
    for (int frame = 0; frame < 62; ++frame) world.step(1 / 30.0f);
    EXPECT_EQ(device.frameRate(), 30);
}

}  // namespace
