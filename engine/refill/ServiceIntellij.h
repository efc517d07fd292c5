#pragma once

#include <bitset>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/refill/SColorize.h"
#include "engine/search/ServiceSearchMatch.h"
#include "engine/search/ServiceSearchStepMatch.h"

namespace engine {

// Colours the blank elements that gravity has brought in, so that the board holds the colours and offers the moves
// that the level wants, and no match stands ready if that can be helped. It draws no random number: one board with
// one history always gives one result. Only in a cascade that may never end does chance colour a fill now and then.
class ServiceIntellij {
public:
    using Counts = ColouringState::Counts;  // the plan: elements left to place per colour

    ServiceIntellij(Play& play, const ServiceSearchMatch& searchMatch, ServiceSearchStepMatch& searchSteps)
        : _play(play), _searchMatch(searchMatch), _searchSteps(searchSteps) {}

    // Forgets the last play. Call it when a level has been loaded and at every start.
    void initAnalysis();
    // Call it right after gravity, while the new elements still carry their marks.
    void colorizeField();

    // The different moves that the board offers.
    int findAllStepMatchAndCount();

    // What the element of a cell does with the colour that it has: its neighbours of that colour (diagonal ones
    // too), whether it is part of a possible move, and whether it stands in a ready match.
    int isHaveColorAround(int cell) const;
    bool isFindStepMatch(int cell) { return _searchSteps.isFindShapeStep(board(), cell, TypePriority::LOW); }
    bool isFindMatchMask(int cell) const { return _searchMatch.isFindShape(board(), cell, TypePriority::LOW); }

    // Further ways to place a plan. No refill uses them; they are for tools (ServiceIntellijTools.cpp).
    void layoutElementsWithoutMatchesRecolors(Counts& plan, const Cells& blanks);
    int layoutElementsWithStepMatchesRecolors(int numberMatches, Counts& plan, const Cells& blanks);
    int layoutElementsWithStepMatchesRecolorsByHooks(int numberMatches, Counts& plan, const Cells& blanks);
    bool tryPositionColorsWithStepMatchHook(int color, Counts& plan, const Cells& blanks);
    void tryToPositionColors(int color, Counts& plan, const Cells& blanks);
    bool tryPositionColorsWithoutMatch(int colorId, Counts& plan, const Cells& blanks);
    Cells findMatchForColor(int color, const Cells& blanks);
    // The move of which the cell's colour would complete the half, if all blanks around had it too.
    std::optional<StepMatch> findHalfShapeByHooks(int cell);
    bool isAllColorizeElemenets(const Cells& cells) const { return findWhiteElement(cells) < 0; }
    int countAvarangeElementsInField() const { return _play.state.colouring.actionTilesInField / maxColors + 1; }
    int calculationCostOfOneElement() const;  // 0 for targets that count no elements
    int calcNumMatch(int value) const;        // the matches that a value of the target takes
    int diffCheckPoint(int pointValue) const { return pointValue - _play.state.target.calculationProgressValue(); }
    std::string debugField(const std::string& title) const;

private:
    struct Step {
        std::bitset<maxCells> cells;
        Direction direction;
        bool isCounted = false;  // with a longer one
    };

    Board& board() const { return _play.state.board; }
    std::int8_t& color(int cell) const { return board()[cell].element.color; }
    int findWhiteElement(const Cells& cells) const;  // -1 when every element has a colour
    platform::FixedList<std::int8_t, 8> getColorsAround(int cell) const;

    void rebalancing();
    Cells findAddingWhiteElements() const;
    void addingLowerRowsElements(Cells& blanks);

    bool tryLayoutElementsWithBestCombo(const Counts& plan, const Cells& blanks);
    int layoutElementsComplexWithoutAnyLinks(int numberMatches, Counts& plan, const Cells& blanks);
    void layoutElementsWithStepMatches(int numberMatches, Counts& plan, const Cells& blanks);
    void tryPositionColorsWithoutMatchMethod2(Counts& plan, const Cells& blanks);
    void layoutElementsWithoutAnyLinks(Counts& plan, const Cells& blanks);
    void layoutElementsFinal(const Counts& plan, const Cells& blanks);

    Play& _play;
    const ServiceSearchMatch& _searchMatch;
    ServiceSearchStepMatch& _searchSteps;
    std::vector<Step> _steps;  // kept for its memory
};

}  // namespace engine
