#include "tools/soak/game/Soak.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <exception>
#include <filesystem>
#include <stdexcept>
#include <utility>

#include "app/protocol/Describe.h"
#include "game/DataFolder.h"
#include "game/steps/Journey.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "tools/soak/game/Auditor.h"
#include "tools/soak/game/GameProcess.h"
#include "tools/soak/game/RealGame.h"
#include "tools/soak/game/Session.h"

namespace tools {

struct StoreLedger {
    int ordersMade = 0;
};
DESCRIBE_RECORD(StoreLedger, (ordersMade))

namespace {

namespace fs = std::filesystem;
using Kind = Entry::Kind;
using Options = std::vector<std::string>;

constexpr int framesInMinute = 3600;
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

// Most of what can be lost is written around a request, so that is where two of three kills aim.
Kill drawKill(const std::vector<Entry>& journal, platform::Rng& random) {
    const std::chrono::microseconds delay(std::lround(std::pow(10, 4 * random.fraction())));
    if (random.below(3) == 0) return {random.below(journal.back().logLines), delay};
    std::vector<int> requests;
    for (const Entry& entry : journal)
        if (entry.kind == Kind::Sent) requests.push_back(entry.logLines);
    return {requests[std::size_t(random.below(int(requests.size())))], delay};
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

std::string dateOf(std::time_t time) {
    std::tm utc{};
    char text[32];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M", gmtime_r(&time, &utc))};
}

// One start of the game.
struct Setting {
    fs::path folder;
    std::uint32_t seed = 0;
    std::int64_t time = firstDay;  // Unix seconds, a whole minute
    bool asksConsent = false;

    Options options() const {
        Options all{"--data", folder, "--seed", std::to_string(seed), "--date", dateOf(time)};
        if (!asksConsent) all.emplace_back("--no-consent");
        return all;
    }
};

// There the game has its cheats, and writes its log.
Options inDevelopment(Options options) {
    options.insert(options.end(), {"--environment", "Development"});
    return options;
}

void copyFolder(const fs::path& from, const fs::path& to) {
    fs::remove_all(to);
    fs::create_directories(from);
    fs::copy(from, to, fs::copy_options::recursive);
}

// One player's data folder, and the starts of the game on it.
class Run {
public:
    Run(platform::Rng& random, SoakFigures& figures, const HeadStart& headStart)
        : _random(random), _figures(figures), _auditor(content(), headStart), _setting{_scratch / "data"} {
        if (headStart.unlockedLevel > 1) {
            GameProcess process(_scratch, [&](int journal) {
                WatchedGame game(inDevelopment(_setting.options()), journal);
                giveHeadStart(game, headStart);
            });
            process.watch([](const Entry&) {});
        }
        _setting.asksConsent = random.below(2) == 0;
    }

    // The same player with the same books, who goes on in a folder of his own.
    Run(const Run& other)
        : _random(other._random),
          _figures(other._figures),
          _auditor(other._auditor),
          _setting(other._setting),
          _lastTime(other._lastTime) {
        _setting.folder = _scratch / "data";
        copyFolder(other._setting.folder, _setting.folder);
    }

    // The next start, after a while. Gives the number of replies that it has had.
    int play(const SessionPlan& plan) {
        const int minutesAway = _random.below(std::array{3, 60, 3 * 24 * 60}[std::size_t(_random.below(3))]);
        _setting.time = (_lastTime / 60 + 2 + minutesAway) * 60;
        _setting.seed = _random.next();
        beginStart();
        int replies = 0;
        start(_setting, plan, [&](const Entry& entry) {
            replies += entry.kind == Kind::Sent || entry.kind == Kind::Fetched;
            audit(entry);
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
        Setting setting = _setting;
        setting.folder = _scratch / "replay";
        copyFolder(_scratch / "kept", setting.folder);
        const bool hadPlayer = game::DataFolder(setting.folder).storedUserId().has_value();
        std::string spoilt;
        start(setting, plan, [&](const Entry& entry) {
            setting.time = (entry.time / 60 + 1) * 60;
            if (entry.kind == Kind::Spoilt) spoilt += "\n  " + entry.subject + ": " + entry.detail;
        });
        try {
            if (hadPlayer && !game::DataFolder(setting.folder).storedUserId())
                throw std::runtime_error("the stored player is gone");
            start(setting, {.mayEndInError = true}, [](const Entry&) {});
        } catch (const std::runtime_error& fault) {
            throw std::runtime_error(fault.what() + ("\nThe start before had these replies:" + spoilt));
        }
    }

    // A day of the journey, watched. Gives its journal.
    std::vector<Entry> playDay(int day) {
        beginStart();
        std::vector<Entry> journal;
        start(inDevelopment(game::journeyDay(day, _setting.folder)), playScript, [&](const Entry& entry) {
            journal.push_back(entry);
            audit(entry);
        });
        return journal;
    }

    // That day by the real program. What stands in the journal before the last line of its log has happened, and a
    // request that comes next may have.
    void playDayForReal(int day, const std::vector<Entry>& journal, std::optional<Kill> kill = {}) {
        beginStart();
        const RealGameEnd end = runRealGame(inDevelopment(game::journeyDay(day, _setting.folder)), kill);
        if (!end.wasKilled && end.logLines != journal.back().logLines)
            throw std::runtime_error("on day " + std::to_string(day) +
                                     " gemwend writes another log than the watched game");
        ++_figures.starts;
        _figures.kills += end.wasKilled;
        for (const Entry& entry : journal) {
            const bool hasHappened = !end.wasKilled || entry.logLines < end.logLines;
            const bool mayHaveArrived = entry.kind == Kind::Sent && entry.logLines == end.logLines;
            if (hasHappened || mayHaveArrived) _auditor.read(entry);
        }
        _lastTime = journal.back().time;
        try {
            closeBooks();
        } catch (const std::runtime_error& fault) {
            throw std::runtime_error(fault.what() + ("\nBefore that, gemwend played day " + std::to_string(day) +
                                                     " up to line " + std::to_string(end.logLines) + " of its log."));
        }
    }

private:
    void beginStart() {
        const auto store = platform::readFile(_setting.folder / "outside/store.json");
        _auditor.beginStart(platform::fromJson<StoreLedger>(store.value_or("{}")).ordersMade);
    }

    void audit(const Entry& entry) {
        _lastTime = entry.time;
        _figures.logins += entry.kind == Kind::LoggedIn;
        _auditor.read(entry);
    }

    void start(const Setting& setting, const SessionPlan& plan, const GameProcess::Reader& read) {
        start(setting.options(), [&](WatchedGame& game) { playSession(game, setting.seed, plan); }, read);
    }

    void start(const Options& options, const std::function<void(WatchedGame&)>& play, const GameProcess::Reader& read) {
        GameProcess process(_scratch, [&](int journal) {
            WatchedGame game(options, journal);
            play(game);
        });
        ++_figures.starts;
        std::int64_t frame = 0;
        _figures.kills += process.watch([&](const Entry& entry) {
            _figures.frames += entry.frame - std::exchange(frame, entry.frame);
            count(entry);
            read(entry);
        });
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

    platform::Rng& _random;
    SoakFigures& _figures;
    const Scratch _scratch;
    Auditor _auditor;
    Setting _setting;
    std::int64_t _lastTime = firstDay;
};

}  // namespace

void soakGame(std::uint32_t seed, int minutes, SoakFigures& figures) {
    platform::Rng random(seed);
    Run run(random, figures, drawHeadStart(random));
    for (const std::int64_t end = figures.frames + minutes * std::int64_t(framesInMinute); figures.frames < end;) {
        const int frames = 1 + random.below(random.below(5) == 0 ? 600 : 10 * framesInMinute);
        run.play({.beginsCalmly = random.below(3) == 0,
                  .frames = int(std::min<std::int64_t>(frames, end - figures.frames)),
                  .hasMishaps = true,
                  .isKilled = random.below(5) != 0});
    }
    run.closeBooks();
}

void spoilReplies(std::uint32_t seed, int count, int mostInStart, SoakFigures& figures) {
    platform::Rng random(seed);
    Run run(random, figures, drawHeadStart(random));
    for (const int end = figures.spoiltReplies + count; figures.spoiltReplies < end;) {
        SessionPlan plan{.frames = framesInMinute};
        run.keepFolder();
        const int replies = run.play(plan);
        plan.mayEndInError = true;
        for (int reply = 0; reply < replies && figures.spoiltReplies < end; ++reply) {
            plan.spoiling = {reply, std::min(mostInStart, end - figures.spoiltReplies), random.next()};
            run.replay(plan);
        }
    }
}

void killAtRandom(std::uint32_t seed, int count, SoakFigures& figures) {
    platform::Rng random(seed);
    Run player(random, figures, {});
    const int end = figures.kills + count;
    int daysLeft = int(std::size(game::journeyDays));
    for (int day : game::journeyDays) {
        if (figures.kills == end) break;
        const Run morning = player;
        const std::vector<Entry> journal = player.playDay(day);
        Run(morning).playDayForReal(day, journal);
        const int share = (end - figures.kills + daysLeft - 1) / daysLeft;
        for (const int enough = figures.kills + share; figures.kills < enough;)
            Run(morning).playDayForReal(day, journal, drawKill(journal, random));
        --daysLeft;
    }
}

}  // namespace tools
