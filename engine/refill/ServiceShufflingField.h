#pragma once

#include <optional>
#include <vector>

#include "engine/refill/ServiceIntellij.h"

namespace engine {

// Rearranges the elements of a board on which no move is left, or for the shuffle power-up. It draws nothing at
// random: it plants moves (for the power-up ready matches too) where they serve the level's target, by gathering three
// elements of a colour, and mixes the rest so that nothing is added to them. No element is created or recoloured, and
// boosters stay where they are. During a shuffle an `active` element is one that has found its place.
class ServiceShufflingField {
public:
    ServiceShufflingField(Play& play, ServiceIntellij& intellij, ServiceSearchStepMatch& searchSteps)
        : _play(play), _intellij(intellij), _searchSteps(searchSteps) {}

    // For a board without moves: plants as many as asked for, or fewer when elements or places are missing. Gives the
    // cells of all elements that a shuffle may move.
    std::vector<int> shufflingFieldByTarget(int stepMatchesCount);
    // For the power-up: plants so many matches and one move more. Gives two units for each exchange, in order, then
    // one for each element that stayed.
    std::vector<ShuffleUnit> shuffleFieldWithInfo(int matchesCount);

    // Shuffles that don't look at the target. No level uses them; they are for tools.
    void shuffle(int matchesCount, int stepMatchesCount);
    std::vector<int> shuffleWithMatches(int matchesCount);
    std::vector<int> shuffleWithMatchStep(int stepMatchesCount);
    void shuffleByRowColumn();
    bool isMatchStepBox(int cell) {
        return _searchSteps.findStepMatch(board(), cell, false, TypePriority::LOW).has_value();
    }
    // Makes a move that was found, if both elements may be shuffled.
    bool setMatchFromStep(const StepMatch& step);
    // Whether an exchange may stand that would make matches: not when none are wanted or all are there.
    static bool checMatchesAvailable(int matches, int currentMatches, bool matchA, bool matchB) {
        return !(matchA || matchB) || (matches != 0 && matches != currentMatches);
    }

    static ShufflePlaceType getTypePlace(int count);  // the corner from which the place of a planting is searched

private:
    enum class Plant { MOVE, MATCH };

    Board& board() const { return _play.state.board; }
    bool isValidElement(int cell) const;
    std::vector<int> addElements() const;
    void resetActive();

    void shuffleElements(int matchesCount, int stepMatchesCount);
    int plantAnywhere(Plant plant, int count);
    void shuffleByRows();
    void shuffleByColumn();
    bool checkReplaceBoxes(int a, int b);
    bool replaceElements(int a, int b);

    std::optional<ShapeCells> getElementsByColor(int color) const;
    std::optional<ShapeCells> getElementsByAnyColor() const;
    std::optional<StepMatch> getPlaceStepMatch(ShufflePlaceType type);
    bool replaceElements(Plant plant, const std::optional<ShapeCells>& elements, const std::optional<StepMatch>& place);

    // Where the target wants its plantings (ServiceShufflingTargets.cpp). Each gives how many are still missing.
    int plantByTarget(Plant plant, int count);
    int plantByRecipe(Plant plant, int count);
    int plantBeside(Plant plant, int count, const std::vector<int>& special);
    std::vector<int> getTargetsColors() const;
    std::vector<int> getBootsBottomElements() const;
    std::vector<int> getSubstrateElements() const;
    std::optional<StepMatch> getPlaceStepMatch(const std::vector<int>& special);

    Play& _play;
    ServiceIntellij& _intellij;
    ServiceSearchStepMatch& _searchSteps;
    std::optional<std::vector<ShuffleUnit>> _units;  // written during a power-up's shuffle only
};

}  // namespace engine
