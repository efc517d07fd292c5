#include <atomic>
#include <filesystem>
#include <linux/capability.h>
#include <optional>
#include <string>
#include <sys/syscall.h>
#include <unistd.h>
#include <vector>

#include "platform/data/Resources.h"
#include "platform/scene/Log.h"
#include "tests/game/PlayedGame.h"
#include "tests/support/FullDisk.h"

namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::Not;
using testing::ThrowsMessage;

constexpr int coins = 777;

// While it lives, the rights of files hold for this thread, even if it is root's.
class WithoutPrivilege {
public:
    WithoutPrivilege() { setOverride(false); }
    ~WithoutPrivilege() { setOverride(true); }

private:
    static void setOverride(bool isOn) {
        __user_cap_header_struct header{_LINUX_CAPABILITY_VERSION_3, 0};
        __user_cap_data_struct sets[2]{};
        syscall(SYS_capget, &header, sets);
        sets[0].effective = sets[0].permitted & ~(isOn ? 0u : 1u << CAP_DAC_OVERRIDE);
        syscall(SYS_capset, &header, sets);
    }
};

struct DataFolder : PlayedGame {
    void storeAPlayer() {
        beginAsPlayer(3, coins);
        end();
    }

    // Starts the game and logs in; gives the coins that the player has then.
    int coinsAtNextStart() {
        begin({"--seed", "2"});  // the first would make the same local id again
        play("wait for PlayGuest");
        bool isLoggedIn = false;
        context().commandInvoker.loginAsGuest([&] { isLoggedIn = true; });
        play("wait 5");
        EXPECT_TRUE(isLoggedIn);
        return app().player().coins;
    }

    void expectRefusalThatNames(const std::string& what) {
        EXPECT_THAT([&] { begin(); }, ThrowsMessage<std::exception>(AllOf(HasSubstr(what), Not(HasSubstr("\n")))));
        end();
    }

    void setWritable(bool isWritable) {
        const auto change = isWritable ? fs::perm_options::add : fs::perm_options::remove;
        fs::permissions(folder, fs::perms::owner_write, change);
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            fs::permissions(entry, fs::perms::owner_write, change);
    }
};

TEST_F(DataFolder, ASecondGameOnItSaysThatOneIsRunning) {
    std::optional<game::DataFolder> first(folder);
    expectRefusalThatNames("a game is running on " + folder.string());
    first.reset();
    begin();
}

TEST_F(DataFolder, ThePlayerOfAServerThatIsNoMoreIsSetAside) {
    storeAPlayer();
    fs::remove(folder / "server.sqlite");
    EXPECT_EQ(coinsAtNextStart(), 150);
    end();
    fs::resize_file(folder / "server.sqlite", 0);
    EXPECT_EQ(coinsAtNextStart(), 150);
    EXPECT_TRUE(fs::exists(folder / "former_player_1/data.sqlite"));
    EXPECT_TRUE(fs::exists(folder / "former_player_2/data.sqlite"));
}

TEST_F(DataFolder, OneThatIsReadOnlyEndsTheStartAndLosesNothing) {
    storeAPlayer();
    setWritable(false);
    {
        const WithoutPrivilege asAnybody;
        expectRefusalThatNames("server.sqlite");
    }
    setWritable(true);
    EXPECT_EQ(coinsAtNextStart(), coins);
}

TEST_F(DataFolder, AFullDiskIsAnErrorInARunningGameAndEndsAStart) {
    storeAPlayer();
    begin();
    {
        const FullDisk disk;
        play("tap PlayGuest \n wait for InformationPopup");
        end();
        expectRefusalThatNames("server.sqlite");
    }
    EXPECT_EQ(coinsAtNextStart(), coins);
}

TEST_F(DataFolder, ALevelThatIsWonOnAFullDiskCountsOnceThereIsRoom) {
    beginAsPlayer(6);
    play("travel until InGameWindow \n play 1");
    std::atomic<bool> namesTheFile = false;
    const auto listening = platform::listenToLog([&](const platform::LogLine& line) {
        if (line.level == platform::LogLevel::Error && line.text.find("server.sqlite") != line.text.npos)
            namesTheFile = true;
    });
    {
        const FullDisk disk;
        play("play \n wait for InformationPopup");
    }
    EXPECT_TRUE(namesTheFile);
    play(
        "wait 30 \n key Escape \n wait for no InformationPopup \n travel until Buttons/Play \n travel until "
        "InGameWindow");
    coinsAtNextStart();
    EXPECT_EQ(app().player().lastUnlockedLevel, 7);
}

TEST_F(DataFolder, AServerThatIsNoAddressIsRefusedAndASlashAtItsEndIsNot) {
    for (const char* url : {"", "localhost:8731", "ftp://localhost", "http://", "http://local host"})
        EXPECT_THROW(begin({"--server", url}), platform::UsageError) << url;

    const TemporaryFolder elsewhere;
    const server::GameServer server({.dataFolder = elsewhere, .usesEnvironmentsKey = true, .asksConsent = false});
    options = {"--server", server.url() + '/'};
    EXPECT_EQ(coinsAtNextStart(), 150);
    EXPECT_FALSE(fs::exists(folder / "server.sqlite"));
}

enum class Damage { Missing, Empty, CutOff, Noise };

struct DamagedFiles : DataFolder, testing::WithParamInterface<Damage> {
    void damage(const fs::path& file) {
        std::string bytes = platform::readFile(file).value();
        platform::Rng random(1);
        switch (GetParam()) {
            case Damage::Missing: return void(fs::remove(file));
            case Damage::Empty: bytes.clear(); break;
            case Damage::CutOff: bytes.resize(bytes.size() / 2); break;
            case Damage::Noise:
                bytes.resize(bytes.size() + 100);
                for (char& byte : bytes) byte = char(random.next());
        }
        platform::writeFile(file, bytes);
    }
    bool leavesNothing() const { return GetParam() == Damage::Missing || GetParam() == Damage::Empty; }
};

TEST_P(DamagedFiles, EachButTheTwoDatabasesCostsThePlayerNothing) {
    storeAPlayer();
    options = {"--no-consent", "--size", "90x160"};
    begin();
    const TemporaryFolder elsewhere;
    shot(elsewhere / "fills the cache.png");
    begin();  // it is written when the game before has ended
    play("tap PlayGuest \n wait for LobbyWindow");
    const TemporaryFolder killed;  // with the databases' write-ahead logs, which only a game that ends takes away
    fs::copy(folder, killed, fs::copy_options::recursive);
    end();
    platform::writeFile(killed / "outside/store.json", R"({"ordersMade":1,"open":[]})");
    platform::writeFile(killed / "outside/social.json", R"({"isLoggedIn":false})");
    ASSERT_TRUE(fs::exists(killed / "server.sqlite-wal") && fs::exists(killed / "data.sqlite-shm"));
    ASSERT_GT(fs::file_size(killed / "pictures.cache"), 0);

    for (const auto& entry : fs::recursive_directory_iterator(killed)) {
        if (!entry.is_regular_file() || entry.path().extension() == ".sqlite") continue;
        const fs::path file = entry.path().lexically_relative(killed);
        SCOPED_TRACE(file);
        fs::remove_all(folder);
        fs::copy(killed, folder, fs::copy_options::recursive);
        damage(folder / file);

        EXPECT_EQ(coinsAtNextStart(), coins);
        EXPECT_EQ(app().player().lastUnlockedLevel, 3);
        if (file == "pictures.cache") shot(elsewhere / "reads the cache.png");
        end();
    }
}

TEST_P(DamagedFiles, ThePlayersDatabaseGivesWhatIsLeftOfHim) {
    storeAPlayer();
    damage(folder / "data.sqlite");
    EXPECT_EQ(coinsAtNextStart(), GetParam() == Damage::CutOff ? coins : 150);
    EXPECT_EQ(fs::exists(folder / "data.sqlite.damaged"), !leavesNothing());
}

TEST_P(DamagedFiles, TheServersDatabaseIsNeverOverwritten) {
    storeAPlayer();
    damage(folder / "server.sqlite");
    if (leavesNothing()) {
        EXPECT_EQ(coinsAtNextStart(), 150);
        return;
    }
    const auto damaged = platform::readFile(folder / "server.sqlite");
    expectRefusalThatNames("server.sqlite");
    EXPECT_TRUE(platform::readFile(folder / "server.sqlite") == damaged);
    EXPECT_TRUE(fs::exists(folder / "data.sqlite"));
}

std::string nameOf(const testing::TestParamInfo<Damage>& one) {
    constexpr const char* names[] = {"Missing", "Empty", "CutOff", "Noise"};
    return names[one.index];
}
INSTANTIATE_TEST_SUITE_P(Each, DamagedFiles,
                         testing::Values(Damage::Missing, Damage::Empty, Damage::CutOff, Damage::Noise), nameOf);

}  // namespace
