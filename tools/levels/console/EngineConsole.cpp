/*
 * Takes one line of text, runs the engine call it names and gives back the outcome as JSON. The
 * line is split into words, the first word picks a row of the table of calls, and that row's
 * function turns the other words into engine values and hands them to the game loop or its core.
 * What comes back is written by small functions that share one JSON writer. Calls build on each
 * other: a level has to be loaded before it can start, and started before it can be played, and
 * loading another one means starting again. An exception on the way becomes an answer with an
 * "error" member.
 */
#include "tools/levels/console/EngineConsole.h"

#include <iomanip>
#include <sstream>
#include <variant>

#include "platform/data/Json.h"
#include "platform/data/Number.h"
#include "tools/levels/text/LevelText.h"

namespace tools {

using namespace engine;

namespace {

// Says that the typed line is at fault. It derives from std::runtime_error so that the handler in
// EngineConsole::answer catches it and its message becomes the "error" text.
struct BadLine : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Splits at white space, but keeps a double-quoted part together, so that a path may hold spaces:
// level "my levels/one" gives two words. A blank line gives none. The usages in the table are
// split by this too, which is what makes the word counts comparable.
std::vector<std::string> wordsOf(std::string_view line) {
    std::istringstream stream{std::string(line)};
    std::vector<std::string> words;
    for (std::string word; stream >> std::quoted(word);) words.push_back(word);
    return words;
}

// The caller's Number decides which type the text is parsed into. Text that doesn't parse throws,
// so no default value reaches the engine in its place.
template <class Number>
Number readNumber(std::string_view text) {
    if (const auto number = platform::parseNumber<Number>(text)) return *number;
    throw BadLine("'" + std::string(text) + "' is no number that fits here");
}

// Each word is split at its first comma, row before column: "4,3" has its comma at 1 and gives {4,
// 3}. No words give an empty list, as for a bare "input".
std::vector<PVector2> readCells(const std::vector<std::string>& words) {
    std::vector<PVector2> cells;
    for (const std::string& word : words) {
        const std::size_t comma = word.find(',');
        if (comma == std::string::npos) throw BadLine("'" + word + "' is no cell: write its row and column as 4,3");
        cells.push_back({readNumber<std::int32_t>(std::string_view(word).substr(0, comma)),
                         readNumber<std::int32_t>(std::string_view(word).substr(comma + 1))});
    }
    return cells;
}

// Accepts whatever name platform::choice finds in TypePower. Whether that power suits the call
// isn't checked here.
TypePower readPower(std::string_view name) {
    if (auto power = platform::choice<TypePower>(name)) return *power;
    throw BadLine("there is no power '" + std::string(name) + "'");
}

// Each word is split at its first equals sign: BOOSTER_SUPER=1 gives that power the number 1.
// Numbers are assigned, not added, so a power named twice keeps the later one.
platform::OrderedMap<TypePower, std::int32_t> readBoosters(const std::vector<std::string>& words) {
    platform::OrderedMap<TypePower, std::int32_t> boosters;
    for (const std::string& word : words) {
        const std::size_t equals = word.find('=');
        if (equals == std::string::npos) throw BadLine("'" + word + "' says no number: BOOSTER_SUPER=1");
        boosters[readPower(word.substr(0, equals))] = readNumber<std::int32_t>(word.substr(equals + 1));
    }
    return boosters;
}

// Writes objects and lists without the members that are absent.
class Answer {
public:
    // Moves the text out, so this is the last call on an Answer.
    std::string take() { return std::move(_text); }

    // Sets _first again after the colon, so that the value that follows gets no comma.
    // key("id").number(7) writes "id":7, and the number leaves _first false for the next key to
    // put a comma.
    Answer& key(std::string_view name) {
        comma();
        platform::writeJsonText(_text, name);
        _text += ':';
        _first = true;
        return *this;
    }
    Answer& number(std::int64_t value) { return raw(std::to_string(value)); }
    Answer& text(std::string_view text) {
        comma();
        platform::writeJsonText(_text, text);
        return *this;
    }
    // The text goes in as it stands, so it must be valid JSON already, such as digits, null or a
    // finished list. Anything that needs quotes goes through text().
    Answer& raw(std::string_view text) {
        comma();
        _text += text;
        return *this;
    }
    template <class Enum>
    Answer& name(Enum value) {
        return text(platform::nameOf(value));
    }
    // Row first, the same order in which readCells takes a cell: 4,3 is answered as [4,3].
    Answer& cell(PVector2 cell) { return raw("[" + std::to_string(cell.i) + "," + std::to_string(cell.j) + "]"); }
    template <class Write>
    Answer& object(Write write) {
        return enclosed('{', '}', write);
    }
    // Calls write once for each item, and each call has to add one value to this same Answer. The
    // values put their own commas, and no items give [].
    template <class Items, class Write>
    Answer& list(const Items& items, Write write) {
        return enclosed('[', ']', [&] {
            for (const auto& item : items) write(item);
        });
    }

private:
    // One flag serves every depth of nesting, since opening a bracket sets it and closing one
    // clears it.
    void comma() {
        if (!_first) _text += ',';
        _first = false;
    }
    template <class Write>
    Answer& enclosed(char open, char close, Write write) {
        comma();
        _text += open;
        _first = true;
        write();
        _text += close;
        // The closed list or object is itself a value of what surrounds it, so the next one needs
        // a comma. Without this an empty list would leave the flag set, and [] would run into its
        // neighbour.
        _first = false;
        return *this;
    }

    std::string _text;
    // True where no comma may come: at the start, after an opening bracket and after a key.
    bool _first = true;
};

// Declared ahead because the two writers call each other: a package has units, and a unit may
// carry a chain that is a package again.
void write(Answer& answer, const Package& package);

// Adds its members to the object that is open at the time instead of opening one, so it must be
// called inside object().
void writeElement(Answer& answer, const GElement& element) {
    answer.key("id").number(element.id);
    answer.key("color").number(element.color);
    answer.key("kind").name(element.type());
    answer.key("power").name(element.power);
}

// Members that a unit lacks are left out, not written as null. Impacts are units themselves and
// nest to whatever depth they have.
void write(Answer& answer, const ActionUnit& unit) {
    answer.object([&] {
        answer.key("modified").name(unit.typeModified);
        if (auto position = unit.getPosition()) answer.key("at").cell(*position);
        if (unit.element) writeElement(answer, *unit.element);
        answer.key("points").number(unit.score());
        if (unit.actionSubstrate && unit.actionSubstrate->substrate)
            answer.key("floor").number(unit.actionSubstrate->substrate->numberLayer);
        if (!unit.impactItems.empty())
            answer.key("impacts").list(unit.impactItems, [&](const ActionUnit& impact) { write(answer, impact); });
        if (unit.chain) write(answer.key("chain"), *unit.chain);
    });
}

void write(Answer& answer, const Package& package) {
    answer.object([&] {
        answer.key("type").name(package.typePackage);
        answer.key("power").name(package.typePower);
        answer.key("match").name(package.typeMatch);
        answer.key("state").name(package.packageState);
        answer.key("index").number(package.packageIndex);
        answer.key("iteration").number(package.iteration());
        answer.key("points").number(package.totalScore());
        answer.key("units").list(package.packageUnits, [&](const ActionUnit& unit) { write(answer, unit); });
    });
}

// A shuffle has its own unit type, so its type and power are written as constants to give it the
// same keys as other packages. It has no points, match or index.
void write(Answer& answer, const PackagePowerUpShuffle& package) {
    answer.object([&] {
        answer.key("type").name(TypeActionPackage::POWER_UP);
        answer.key("power").name(TypePower::POWER_UP_SHUFFLE);
        answer.key("state").name(package.packageState);
        answer.key("units").list(package.units, [&](const ShuffleUnit& unit) {
            answer.object([&] {
                // Elements that stay where they were are listed as well, marked NO_MODIFIED; "at"
                // is the cell after the shuffle.
                const bool isMoved = unit.startPos != unit.finishPos;
                answer.key("modified").name(isMoved ? TypeModified::UPDATE_POSITION : TypeModified::NO_MODIFIED);
                answer.key("at").cell(unit.finishPos);
                writeElement(answer, unit.gElementA);
            });
        });
    });
}

std::string packagesAnswer(const std::vector<PhasePackage>& packages) {
    Answer answer;
    answer.object([&] {
        answer.key("packages").list(packages, [&](const PhasePackage& package) {
            // The overload of write is chosen by what the variant holds, so a new alternative of
            // PhasePackage doesn't compile until it has a writer.
            std::visit([&](const auto& any) { write(answer, any); }, package);
        });
    });
    return answer.take();
}

// Gives a call that yields one package or none the same shape as the others: without a package the
// list is empty.
std::string packagesAnswer(std::optional<Package> package) {
    std::vector<PhasePackage> packages;
    if (package) packages.emplace_back(std::move(*package));
    return packagesAnswer(packages);
}

template <class Enum>
std::string resultAnswer(Enum result) {
    Answer answer;
    answer.object([&] { answer.key("result").name(result); });
    return answer.take();
}

std::string fillAnswer(const std::vector<TrafficInstruction>& moved) {
    Answer answer;
    answer.object([&] {
        answer.key("moved").list(moved, [&](const TrafficInstruction& way) {
            answer.object([&] {
                answer.key("id").number(way.element.id);
                // The offset is that of the first step alone, and front() requires the way to have
                // at least one.
                answer.key("offset").number(way.instruction.front().offset);
                answer.key("path").list(way.instruction, [&](const Traffic& step) { answer.cell(step.position); });
            });
        });
    });
    return answer.take();
}

std::string movesAnswer(const std::vector<StepMatch>& steps) {
    Answer answer;
    answer.object([&] {
        answer.key("moves").list(steps, [&](const StepMatch& step) {
            answer.object([&] {
                answer.key("from").cell(step.actionElements);
                answer.key("to").cell(step.partner());
                answer.key("cells").list(step.elements, [&](PVector2 cell) { answer.cell(cell); });
            });
        });
    });
    return answer.take();
}

// Each element must have a position, since it is dereferenced without a check.
std::string shuffleAnswer(const std::vector<GElement>& elements) {
    Answer answer;
    answer.object([&] {
        answer.key("elements").list(elements, [&](const GElement& element) {
            answer.object([&] {
                answer.key("id").number(element.id);
                answer.key("at").cell(*element.position);
            });
        });
    });
    return answer.take();
}

}  // namespace

// _loop is taken from _configurator, so the class has to declare _configurator first: members are
// initialized in the order of their declaration.
EngineConsole::EngineConsole(const platform::Resources& resources)
    : _resources(resources), _configurator(resources), _loop(_configurator.loop()) {
    _configurator.loadPointerToConfig();
}

// A failed call leaves the console usable for the next line, but what the call had changed before
// it threw is not undone.
std::string EngineConsole::answer(std::string_view line) {
    try {
        return call(wordsOf(line));
    } catch (const std::exception& error) {
        Answer answer;
        answer.object([&] { answer.key("error").text(error.what()); });
        return answer.take();
    }
}

// Every call, as its line is written: it takes as many words as are shown, or any number where dots follow.
const std::vector<EngineConsole::Call> EngineConsole::calls{
    {"random 7", Call::NOTHING,
     [](EngineConsole& console, const Words& words) {
         // Kept as well as applied, because level() sets it again for each level it loads.
         console._seed = readNumber<std::uint64_t>(words[0]);
         console._configurator.core().setSeed(*console._seed);
         return std::string("{}");
     }},
    {"level GameData/lv1/config", Call::NOTHING,
     [](EngineConsole& console, const Words& words) { return console.level(words[0]); }},
    {"start", Call::LEVEL,
     [](EngineConsole& console, const Words&) {
         console._loop.restartGameLevel(false);
         console._loop.fillGameField();
         // Set last, so that if the restart or the fill throws on a first start, the calls that
         // need a started level are still refused.
         console._isStarted = true;
         return std::string("{}");
     }},
    {"swap 4,3 4,4", Call::START,
     [](EngineConsole& console, const Words& words) { return resultAnswer(console._loop.input(readCells(words))); }},
    {"input 2,4 ...", Call::START,
     [](EngineConsole& console, const Words& words) { return resultAnswer(console._loop.input(readCells(words))); }},
    {"arm POWER_UP_LINE", Call::START,
     [](EngineConsole& console, const Words& words) {
         return resultAnswer(console._loop.activatePowerUp(readPower(words[0])));
     }},
    {"disarm", Call::START,
     [](EngineConsole& console, const Words&) { return resultAnswer(console._loop.deactivePowerUp()); }},
    {"place BOOSTER_SUPER=1 ...", Call::START,
     [](EngineConsole& console, const Words& words) {
         return packagesAnswer(console._loop.placeBoosters(readBoosters(words)));
     }},
    {"matches", Call::START,
     [](EngineConsole& console, const Words&) { return packagesAnswer(console._loop.activateMatches()); }},
    {"fill", Call::START,
     [](EngineConsole& console, const Words&) { return fillAnswer(console._loop.fillGameField()); }},
    {"moves", Call::START,
     [](EngineConsole& console, const Words&) { return movesAnswer(console._loop.findStepMatches()); }},
    {"shuffle", Call::START,
     [](EngineConsole& console, const Words&) { return shuffleAnswer(console._loop.shufflingField()); }},
    {"detonate", Call::START,
     [](EngineConsole& console, const Words&) { return packagesAnswer(console._loop.detonateBoosters()); }},
    {"firework", Call::START,
     [](EngineConsole& console, const Words&) { return packagesAnswer(console._loop.fireworksStep()); }},
    {"play", Call::START, [](EngineConsole& console, const Words&) { return console.play(); }},
    {"board", Call::START, [](EngineConsole& console, const Words&) { return console.board(); }},
    {"target", Call::START, [](EngineConsole& console, const Words&) { return console.target(); }},
    {"state", Call::START,
     [](EngineConsole& console, const Words&) { return Answer().name(console._loop.isLevelComplete()).take(); }},
};

// The usage of a row is its help and its rule at once: its first word is the name and its length
// the number of words wanted. "swap 4,3 4,4" has three, so "swap 4,3" is answered with the usage.
std::string EngineConsole::call(const Words& line) {
    std::string names;
    for (const Call& call : calls) {
        const Words shown = wordsOf(call.usage);
        // Gathered on the way through the table; the list is complete when no row matched, which
        // is the case that needs it.
        names += ' ' + shown[0];
        if (line.empty() || line[0] != shown[0]) continue;

        // Asked before the check for a start, so that the message names the first step that is
        // missing.
        if (call.needs != Call::NOTHING && !_configurator.core().isLoaded())
            throw BadLine("there is no level yet: level GameData/lv1/config");
        if (call.needs == Call::START && !_isStarted) throw BadLine("the level has not started yet: start");
        if (shown.back() != "..." && line.size() != shown.size()) throw BadLine("usage: " + std::string(call.usage));
        // The name is dropped, so words[0] in a row is the first argument. The count above
        // guarantees that it is there for rows without dots.
        return call.answer(*this, {line.begin() + 1, line.end()});
    }
    throw BadLine("there is no call '" + (line.empty() ? "" : line[0]) + "', there are:" + names);
}

// The path is tried as a file first and then as a packaged document, so a file of the same name
// wins. The text is parsed before the engine is touched: if that throws, the level loaded earlier
// stays as it was.
std::string EngineConsole::level(const std::string& path) {
    std::optional<std::string> text = platform::readFile(path);
    if (!text) text = _resources.text(path);
    if (!text) throw BadLine(path + ": there is no such file, nor such a document as GameData/lv1/config");
    // Left in place, the mark would count as the first character below, and a JSON document would
    // be taken for a drawing.
    if (text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);  // a byte order mark
    const std::size_t first = text->find_first_not_of(" \t\r\n");
    // A brace as the first character that isn't blank means JSON, anything else a drawing. Blank
    // text has no such character, and the test for npos keeps it from being indexed.
    const bool isDocument = first != text->npos && (*text)[first] == '{';
    LevelConfig level = isDocument ? LevelConfig::deserializeLevelConfig(*text, path) : readLevelText(*text, 0, path);
    // Set anew for each level, so that its random numbers don't depend on how many were drawn
    // before. Without a "random" line the seed is left alone.
    if (_seed) _configurator.core().setSeed(*_seed);
    _configurator.loadLevelConfig(std::move(level), false);
    _isStarted = false;
    return "{}";
}

// The cycle of a level, up to the player's next turn or to its end.
std::string EngineConsole::play() {
    std::vector<PhasePackage> all;
    for (;;) {
        std::vector<PhasePackage> packages = _loop.activateMatches();
        if (!packages.empty()) {
            std::move(packages.begin(), packages.end(), std::back_inserter(all));
            // The refilled field may hold new matches, so the cycle goes round again before it
            // asks about the end or the next move. What moved is not part of the answer.
            _loop.fillGameField();
            continue;
        }
        // Reached when nothing matches any more. Moves are looked for only while the level is
        // still being played; one that is found hands the turn to the player.
        if (_loop.isLevelComplete() != LevelState::STILL_PLAYING || !_loop.findStepMatches().empty()) break;
        _loop.shufflingField();
        // Otherwise the cycle starts over, which activates matches that the shuffle made and looks
        // again for a move.
        if (_loop.isLevelComplete() == LevelState::NO_MORE_MOVES) break;
    }
    return packagesAnswer(all);
}

std::string EngineConsole::board() const {
    const CoreLogic& core = _configurator.core();
    Answer answer;
    // Answer::list walks a container, so the row numbers are put into one: nine rows give 0 to 8.
    std::vector<int> rows(std::size_t(core.field().rows()));
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i] = int(i);
    answer.list(rows, [&](int row) {
        answer.list(core.getTilesAtRows(row), [&](const GTile& tile) {
            // Written as null rather than left out, so that the tiles after it keep their places
            // in the row.
            if (tile.isEmpty()) {
                answer.raw("null");
                return;
            }
            answer.object([&] {
                if (auto element = core.getGElement(tile.position())) {
                    writeElement(answer, *element);
                    answer.key("layers").list(element->properties, [&](const GEProperty& layer) {
                        // A separate Answer starts without a comma, so the pair comes out as a
                        // name and a number to be bracketed by hand, while the outer one puts the
                        // commas between pairs.
                        Answer pair;
                        pair.name(layer.type).number(layer.numberLayer);
                        answer.raw("[" + pair.take() + "]");
                    });
                }
                // A floor at layer 0 is left out, like a tile without one.
                if (auto floor = core.getGSubstrate(tile.position()); floor && floor->numberLayer > 0)
                    answer.key("floor").number(floor->numberLayer);
            });
        });
    });
    return answer.take();
}

std::string EngineConsole::target() const {
    const Target& target = _loop.target();
    std::vector<TrSetting> goals;
    for (const TrSetting& setting : target.configuration)
        if (setting.type != TypeTrSetting::USER_SCORE) goals.push_back(setting);
    Answer answer;
    answer.object([&] {
        answer.key("score").number(target.score());
        answer.key("moves").number(target.limitation.howMuchLeft());
        answer.key("stars").number(target.getStarsCount());
        answer.key("goals").list(goals, [&](const TrSetting& goal) {
            answer.object([&] {
                answer.key("type").name(goal.type);
                answer.key("need").number(goal.needToCollected);
                answer.key("collected").number(goal.collected);
            });
        });
    });
    return answer.take();
}

}  // namespace tools
