/*
 * Moves the application from one state to another by switching scene objects and showing a window.
 * `activate` does the whole change, and the delayed form only waits and then calls it. The window
 * manager must be handed over by `initialize` before the first switch.
 */
#include "app/core/StateManager.h"

#include <utility>

#include "platform/scene/Fields.h"

namespace app {

void StateManager::initialize(framework::UIManager& uiManager) {
    _uiManager = uiManager;
    _statesHistory.clear();
}

void StateManager::release() {
    _statesHistory.clear();
    _currentState = _previousState = nullptr;
}

void StateManager::activate(StateType stateType) {
    const platform::Handle<State> state = getState(stateType);
    if (!state) return;
    // Recorded before any object is switched, so code that runs on the switch already sees the new
    // current state. When the current state is activated again, it becomes its own previous one,
    // and its object goes off and on.
    const platform::Handle<State> previous = _previousState = std::exchange(_currentState, state);
    _statesHistory.push_back(stateType);

    if (previous) previous->object().setActive(false);
    state->_previousState = previous;
    state->object().setActive(true);
    _uiManager->show(state->window.get());
}

platform::Routine StateManager::activateWithDelay(StateType stateType, float delay) {
    // The manager may be destroyed during the wait; the handle then tests false and nothing is
    // switched.
    const platform::Handle<StateManager> self = this;  // the routine runs on somebody else
    co_await platform::seconds(delay);
    if (self) self->activate(stateType);
}

State* StateManager::getState(StateType stateType) const {
    for (const auto& state : states)
        if (state && state->stateType == stateType) return state.get();
    return nullptr;
}

BOOST_DESCRIBE_ENUM(StateType, None, Preloader, Menu, LoadingLobby, Lobby, LoadingInGame, InGame)
BOOST_DESCRIBE_STRUCT(State, (), (stateType, window))
BOOST_DESCRIBE_STRUCT(StateManager, (), (states))
const platform::Type& typeOf(const StateType*) { return platform::enumeration<StateType>("StateType"); }
const platform::Type& typeOf(const State*) { return platform::record<State>("State"); }
const platform::Type& typeOf(const StateManager*) { return platform::record<StateManager>("StateManager"); }

}  // namespace app
