/*
 * Picks one of a board's moves for a bot that is steered by strategy strings. Each string is split
 * into words and stored as a mask of demand bits, and each move is turned into a mask of the same
 * bits, so that fitting is one bit test. findOneBestStep goes through the strategies in their
 * order, and the first one that at least one move satisfies decides. Several fitting moves are
 * ranked by what that strategy asks for. When no strategy fits, the move farthest down the falling
 * ways is taken. The result refers to an element of the caller's steps and lives no longer than
 * they do.
 */
#include "tools/seedgen/bot/BotConfiguration.h"

#include <algorithm>
#include <array>

namespace tools {

using namespace engine;

namespace {

// One set of bits serves both sides: what a strategy asks for and what a move offers. A new bit
// therefore needs a word in words and a source in offers, or no move can ever satisfy it.
enum Demand : std::uint32_t {
    combo = 1 << 0,
    haveBooster = 1 << 1,
    matchOfBooster = 1 << 2,
    changeTarget = 1 << 3,
    superBooster = 1 << 4,
    matchOfSuperBooster = 1 << 5,
    superBoosterCombo = 1 << 6,
    superDuperCombo = 1 << 7,
    chainBooster = 1 << 8,
    removeBlocker = 1 << 9,
    removeRock = 1 << 10,  // the kinds of blockers, in the order of blockerKinds
    removeCage = 1 << 11,
    removeSand = 1 << 12,
    removePlague = 1 << 13,
    removeStopper = 1 << 14,
};

// The words for single kinds also set removeBlocker, because findMaxStepMatch looks at the kinds
// only behind that bit. "Rck_CrB" gives 512 + 1024 + 4 = 1540.
constexpr std::array<std::pair<std::string_view, std::uint32_t>, 15> words{{
    {"COMBO", combo},
    {"Rb", removeBlocker},
    {"CrB", matchOfBooster},
    {"WhB", haveBooster},
    {"Tr", changeTarget},
    {"CrSB", matchOfSuperBooster},
    {"SB", superBooster},
    {"SbCmb", superBoosterCombo},
    {"SBD", superDuperCombo},
    {"ChB", chainBooster},
    {"Rck", removeBlocker | removeRock},
    {"Cge", removeBlocker | removeCage},
    {"Snd", removeBlocker | removeSand},
    {"Plg", removeBlocker | removePlague},
    {"Spp", removeBlocker | removeStopper},
}};

// The order matters when a strategy names several kinds: the first one found here is the one by
// which moves are ranked.
constexpr std::array<std::pair<Demand, TypeElement>, 5> blockerKinds{{{removeRock, TypeElement::STONE},
                                                                      {removeCage, TypeElement::LOCKED},
                                                                      {removeSand, TypeElement::FREEZE},
                                                                      {removePlague, TypeElement::PLAGUE},
                                                                      {removeStopper, TypeElement::STOPPER}}};

std::uint32_t offers(const StepMatchInfo& step) {
    std::uint32_t all = 0;
    for (auto [has, demand] : {std::pair{step.isCombo, combo},
                               {step.isHaveBooster, haveBooster},
                               {step.isMatchOfBooster, matchOfBooster},
                               {step.isChangeTarget, changeTarget},
                               {step.isSuperBooster, superBooster},
                               {step.isMatchOfSuperBooster, matchOfSuperBooster},
                               {step.isSuperBoosterCombo, superBoosterCombo},
                               {step.isSuperDuperCombo, superDuperCombo},
                               {step.isChainBooster, chainBooster},
                               {step.isRemoveBlocker, removeBlocker}})
        if (has) all |= demand;
    // The kind bits come from the counts per type, so a strategy for one kind is not met by a move
    // that only removes another.
    for (auto [demand, type] : blockerKinds)
        if (step.blockers(type) > 0) all |= demand;
    return all;
}

using Accepted = std::vector<const StepMatchInfo*>;

// The largest; of equals the first.
template <class Value>
const StepMatchInfo& findMax(const Accepted& steps, Value value) {
    return **std::max_element(steps.begin(), steps.end(),
                              [&](const auto* a, const auto* b) { return value(*a) < value(*b); });
}

// Ranks moves that already satisfy the demands, so steps must not be empty. Only one measure is
// used: a changed target outweighs blockers, and blockers outweigh size, whatever else the
// strategy names.
const StepMatchInfo& findMaxStepMatch(std::uint32_t demands, const Accepted& steps, platform::Rng& rng) {
    if (demands & changeTarget)
        return findMax(steps, [](const StepMatchInfo& step) { return step.numberChangeTarget; });
    if (demands & removeBlocker) {
        // "Rck_Snd" requires both kinds but compares only the STONE counts. Plain "Rb" and "Spp"
        // find nothing in this loop and are compared by the largest count of a single kind.
        for (auto [demand, type] : blockerKinds)
            if (demands & demand && type != TypeElement::STOPPER)
                return findMax(steps, [type = type](const StepMatchInfo& step) { return step.blockers(type); });
        return findMax(steps, [](const StepMatchInfo& step) { return step.getMaxBlocker(); });
    }
    const StepMatchInfo& largest = findMax(steps, [](const StepMatchInfo& step) { return step.sizeCluster; });
    // Below a cluster of 3 size says nothing, so any accepted move may be drawn, not just the
    // largest.
    return largest.sizeCluster >= 3 ? largest : *steps[std::size_t(rng.below(int(steps.size())))];
}

// The move that is found farthest down the ways on which elements fall.
const StepMatchInfo& findStepNearEndField(std::span<const StepMatchInfo> steps, const BoardLayout& layout,
                                          platform::Rng& rng) {
    // The draw is made even if a move is found below, so each call takes one number from the
    // generator. It is the answer when no way meets a move.
    const StepMatchInfo* found = &steps[std::size_t(rng.below(int(steps.size())))];
    std::vector<int> cursors = layout.getInputTiles();
    for (int pass = 0; !cursors.empty() && pass < layout.size(); ++pass) {  // ways may run in a circle
        // Looks at one level of all ways at once. Within a level the order of the ways decides
        // first, then the order of the steps.
        auto findHere = [&]() -> const StepMatchInfo* {
            for (int tile : cursors)
                for (const StepMatchInfo& step : steps)
                    if (step.hasPoint(layout.cellOf(tile))) return &step;
            return nullptr;
        };
        // Later levels overwrite earlier ones: with hits in passes 2 and 6 the move of pass 6 is
        // returned.
        if (const StepMatchInfo* here = findHere()) found = here;
        for (int& tile : cursors) tile = layout[tile].fallsTo();
        // Ways that have ended must go before the next pass, which would otherwise ask the layout
        // for the cell of tile -1.
        std::erase(cursors, -1);
    }
    return *found;
}

}  // namespace

BotConfigItem::BotConfigItem(std::string_view config) {
    // Each round takes the word before the next "_" and cuts it off together with the separator;
    // the last word has none and is handled after the loop. "COMBO_Tr" ends as 1 + 8 = 9.
    for (std::size_t end; (end = config.find('_')) != config.npos; config.remove_prefix(end + 1))
        defineParameter(config.substr(0, end));
    defineParameter(config);
}

// Compares whole words, upper and lower case apart. Words only add bits, so their order and
// repetition do not matter.
void BotConfigItem::defineParameter(std::string_view word) {
    for (auto [name, demands] : words)
        if (name == word) _demands |= demands;
}

// True when no demanded bit is lacking; what the move offers beyond that is ignored. Without
// demands every move is valid.
bool BotConfigItem::isValidStepMatch(const StepMatchInfo& step) const { return (_demands & ~offers(step)) == 0; }

BotConfiguration::BotConfiguration(std::span<const std::string> strategies) {
    for (const std::string& strategy : strategies) _configs.emplace_back(strategy);
}

const StepMatchInfo& BotConfiguration::findOneBestStep(std::span<const StepMatchInfo> steps, const BoardLayout& layout,
                                                       platform::Rng& rng) const {
    // The masks are worked out once per move here instead of calling isValidStepMatch, which would
    // do it again for each strategy.
    std::vector<std::uint32_t> offered;
    offered.reserve(steps.size());
    for (const StepMatchInfo& step : steps) offered.push_back(offers(step));
    Accepted accepted;
    for (const BotConfigItem& config : _configs) {
        // accepted needs no clearing between strategies: as soon as it holds anything, one of the
        // two returns below is taken.
        for (std::size_t i = 0; i < steps.size(); ++i)
            if ((config._demands & ~offered[i]) == 0) accepted.push_back(&steps[i]);
        // A single fitting move needs neither ranking nor a random number.
        if (accepted.size() == 1) return *accepted.front();
        if (!accepted.empty()) return findMaxStepMatch(config._demands, accepted, rng);
    }
    return findStepNearEndField(steps, layout, rng);
}

}  // namespace tools
