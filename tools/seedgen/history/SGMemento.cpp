#include "tools/seedgen/history/SGMemento.h"

#include <algorithm>

#include "engine/powers/ServiceDeletionMatches.h"

namespace tools {

using namespace engine;

MementoField::MementoField(CoreLogic& core)
    : _state(core.state()),
      _cacheMShape(core.deletionMatches().shapeContainers),
      _pointsMatches(core.deletionMatches().pointsMatches) {}

void MementoField::applyMementoField(CoreLogic& core) const {
    core.restore(_state);
    core.deletionMatches().shapeContainers = _cacheMShape;
    core.deletionMatches().pointsMatches = _pointsMatches;
}

SGMemento::SGMemento(CoreLogic& core, TypePriority priorityStepMatch) : _field(core) {
    Board board = core.field();
    board.resetElementMarks();
    for (const StepMatch& step :
         Candidates::ofMemento(core.searchSteps().findAllStepMatch(board, false, priorityStepMatch)))
        if (board.findElement(step.partner())) searchSteps.push_back(*SGStepMatch::of(step, board));
}

void SGMemento::applyMemento(CoreLogic& core) const {
    _field.applyMementoField(core);
    core.updateCurrentStateLevel();
}

platform::OrderedMap<std::int32_t, PVector2> SGMemento::findBoots() const {
    platform::OrderedMap<std::int32_t, PVector2> boots;
    const Board& board = _field.state().board;
    for (int cell = 0; isHaveAnyGrabTarget() && cell < board.size(); ++cell)
        if (board[cell].hasElement() && board[cell].element.type() == TypeElement::GRAB)
            boots[board[cell].element.id] = board.cellOf(cell);
    return boots;
}

bool SGMemento::isHaveAnyGrabTarget() const {
    return std::ranges::any_of(collectableKinds,
                               [&](TypeElement kind) { return _field.state().target.findSettingByArgs(0, kind); });
}

}  // namespace tools
