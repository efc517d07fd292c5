#include "tools/soak/game/Soak.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <stdexcept>
#include <utility>

#include "app/protocol/Describe.h"
#include "game/DataFolder.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "tools/soak/game/Auditor.h"
#include "tools/soak/game/GameProcess.h"
#include "tools/soak/game/Session.h"

namespace tools {

struct StoreLedger {
    int ordersMade = 0;
};
DESCRIBE_RECORD(StoreLedger, (ordersMade))

namespace {

namespace fs = std::filesystem;
using Kind = Entry::Kind;

constexpr int framesInMinute = 3600;
constexpr int mostSpoiltInStart = 100;
constexpr std::int64_t firstDay = 1777629600;  // 2026-05-01T10:00

const server::Content& content() {
    static const auto loaded =
        server::Content::load(platform::assetsFolder(), server::Content::packagedLevels(platform::assetsFolder()));
    return loaded;
}

// A third of the players are new. The others begin where more of the game is open, mostly among its lessons.
HeadStart drawHeadStart(platform::Rng& random) {
    if (random.below(3) == 0) return {};
    const int level = 2 + random.below(random.below(3) == 0 ? content().lastLevel - 1 : 20);
    return {level, std::array{0, 150, 3000}[std::size_t(random.below(3))]};
}

// A folder that is gone afterwards, unless a fault is on its way.
struct Scratch : fs::path {
    Scratch() {
        std::string name = fs::temp_directory_path() / "game_soak-XXXXXX";
        if (!mkdtemp(name.data())) throw std::runtime_error("there is no room for a temporary folder");
        assign(name);
    }
    Scratch(const Scratch&) = delete;
    ~Scratch() {
        std::error_code ignored;
        if (std::uncaught_exceptions() == 0) fs::remove_all(*this, ignored);
    }
};

// One player's data folder, and the starts of the game on it.
class Run {
public:
    Run(std::uint32_t seed, SoakFigures& figures)
        : random(seed), _figures(figures), _headStart(drawHeadStart(random)), _auditor(content(), _headStart) {
        _setting = {.folder = _scratch / "data", .time = firstDay, .asksConsent = random.below(2) == 0};
        if (_headStart.unlockedLevel == 1) return;
        GameProcess process(_scratch, [&](int journal) {
            WatchedGame game({_setting.folder, seed, firstDay, "Development", false}, journal);
            giveHeadStart(game, _headStart);
        });
        process.watch([](const Entry&) {});
    }

    // The next start, after a while. Gives the number of replies that it has had.
    int play(const SessionPlan& plan, std::optional<GameProcess::Kill> kill = {}) {
        const int minutesAway = random.below(std::array{3, 60, 3 * 24 * 60}[std::size_t(random.below(3))]);
        _setting.time = (_lastTime / 60 + 2 + minutesAway) * 60;
        _setting.seed = random.next();
        const auto store = platform::readFile(_setting.folder / "outside/store.json");
        _auditor.beginStart(platform::fromJson<StoreLedger>(store.value_or("{}")).ordersMade);

        int replies = 0;
        start(_setting, plan, kill, [&](const Entry& entry) {
            _lastTime = entry.time;
            _figures.logins += entry.kind == Kind::LoggedIn;
            replies += entry.kind == Kind::Sent || entry.kind == Kind::Fetched;
            _auditor.read(entry);
        });
        return replies;
    }

    // Payments are due after the next start, and show in the books at the login after that.
    void closeBooks() {
        for (int i = 0; i < 2; ++i) play({.beginsCalmly = true});
    }

    void keepFolder() { copyFolder(_setting.folder, _scratch / "kept"); }

    // The last start once more, on a copy of the folder that was kept before it; then another on what that has left.
    void replay(const SessionPlan& plan) {
        WatchedGame::Setting setting = _setting;
        setting.folder = _scratch / "replay";
        copyFolder(_scratch / "kept", setting.folder);
        const bool hadPlayer = game::DataFolder(setting.folder).storedUserId().has_value();
        std::string spoilt;
        start(setting, plan, {}, [&](const Entry& entry) {
            setting.time = (entry.time / 60 + 1) * 60;
            if (entry.kind == Kind::Spoilt) spoilt += "\n  " + entry.subject + ": " + entry.detail;
        });
        try {
            if (hadPlayer && !game::DataFolder(setting.folder).storedUserId())
                throw std::runtime_error("the stored player is gone");
            start(setting, {.mayEndInError = true}, {}, [](const Entry&) {});
        } catch (const std::runtime_error& fault) {
            throw std::runtime_error(fault.what() + ("\nThe start before had these replies:" + spoilt));
        }
    }

    platform::Rng random;

private:
    static void copyFolder(const fs::path& from, const fs::path& to) {
        fs::remove_all(to);
        fs::create_directories(from);
        fs::copy(from, to, fs::copy_options::recursive);
    }

    void start(const WatchedGame::Setting& setting, const SessionPlan& plan, std::optional<GameProcess::Kill> kill,
               const GameProcess::Reader& read) {
        GameProcess process(_scratch, [&](int journal) {
            WatchedGame game(setting, journal);
            playSession(game, setting.seed, plan);
        });
        ++_figures.starts;
        std::int64_t frame = 0;
        _figures.kills += process.watch(
            [&](const Entry& entry) {
                _figures.frames += entry.frame - std::exchange(frame, entry.frame);
                count(entry);
                read(entry);
            },
            kill);
    }

    void count(const Entry& entry) {
        _figures.mishaps += entry.kind == Kind::Mishap;
        _figures.spoiltReplies += entry.kind == Kind::Spoilt;
        _figures.wins += entry.kind == Kind::WinShown;
        const bool isCarriedOut = entry.kind == Kind::Answered && !entry.isError();
        if (!isCarriedOut && entry.kind != Kind::Spoilt) return;
        auto& operation =
            _figures.operations[entry.subject.substr(0, entry.subject.find_last_not_of("/0123456789") + 1)];
        ++(isCarriedOut ? operation.carriedOut : operation.spoilt);
    }

    SoakFigures& _figures;
    const Scratch _scratch;
    HeadStart _headStart;
    Auditor _auditor;
    WatchedGame::Setting _setting;
    std::int64_t _lastTime = firstDay;
};

}  // namespace

void soakGame(std::uint32_t seed, int minutes, SoakFigures& figures) {
    Run run(seed, figures);
    platform::Rng& random = run.random;
    for (const std::int64_t end = figures.frames + minutes * std::int64_t(framesInMinute); figures.frames < end;) {
        const int frames = 1 + random.below(random.below(5) == 0 ? 600 : 10 * framesInMinute);
        run.play({.beginsCalmly = random.below(3) == 0,
                  .frames = int(std::min<std::int64_t>(frames, end - figures.frames)),
                  .hasMishaps = true,
                  .isKilled = random.below(5) != 0});
    }
    run.closeBooks();
}

void spoilReplies(std::uint32_t seed, int count, SoakFigures& figures) {
    Run run(seed, figures);
    for (const int end = figures.spoiltReplies + count; figures.spoiltReplies < end;) {
        SessionPlan plan{.frames = framesInMinute};
        run.keepFolder();
        const int replies = run.play(plan);
        plan.mayEndInError = true;
        for (int reply = 0; reply < replies && figures.spoiltReplies < end; ++reply) {
            plan.spoiling = {reply, std::min(mostSpoiltInStart, end - figures.spoiltReplies), run.random.next()};
            run.replay(plan);
        }
    }
}

// Most of what can be lost is written around a request, so that is where the kills aim.
void killAtRandom(std::uint32_t seed, int count, SoakFigures& figures) {
    Run run(seed, figures);
    platform::Rng& random = run.random;
    for (const int end = figures.kills + count; figures.kills < end;) {
        const int requests = random.below(20);
        const std::chrono::microseconds delay(
            std::lround(std::pow(10, 1 + random.fraction() * (requests ? 3.5 : 4.5))));
        run.play(
            {.beginsCalmly = random.below(3) == 0, .frames = 10 * framesInMinute, .hasMishaps = random.below(2) == 0},
            GameProcess::Kill{requests, delay});
    }
    run.closeBooks();
}

}  // namespace tools
