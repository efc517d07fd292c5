#pragma once

#include <cstdint>
#include <vector>

#include "framework/view/UIManager.h"

namespace app {

enum class StateType : std::int32_t { None, Preloader, Menu, LoadingLobby, Lobby, LoadingInGame, InGame };

// One of the application's states: an object that is switched on while the state lasts, and a window. What else
// belongs to a state (cameras, characters) are other components on its object, or objects below it.
class State : public platform::Component {
public:
    // Set in the scene.
    StateType stateType = StateType::None;
    platform::OptionalHandle<framework::UIWindowView> window;

    State* previousState() const { return _previousState.get(); }  // when this one began

private:
    friend class StateManager;
    platform::Handle<State> _previousState;
};

// Switches between the states, and remembers the way that the application has come.
class StateManager : public platform::Component {
public:
    std::vector<platform::Handle<State>> states;  // set in the scene

    void initialize(framework::UIManager& uiManager);
    void release();

    // The old state's object is off before the new one's is on and its window shown. The current state begins anew;
    // a type without a state does nothing.
    void activate(StateType stateType);
    // For the caller to start on a component of his own, with which the switch is dropped.
    platform::Routine activateWithDelay(StateType stateType, float delay);

    State* getState(StateType stateType) const;
    bool isStateActive(StateType stateType) const { return currentState() == getState(stateType); }
    State* currentState() const { return _currentState.get(); }
    State* previousState() const { return _previousState.get(); }
    StateType currentStateType() const { return _currentState ? _currentState->stateType : StateType::None; }
    StateType previousStateType() const { return _previousState ? _previousState->stateType : StateType::None; }
    const std::vector<StateType>& statesHistory() const { return _statesHistory; }  // the oldest first

private:
    platform::Handle<framework::UIManager> _uiManager;
    platform::Handle<State> _currentState, _previousState;
    std::vector<StateType> _statesHistory;
};

const platform::Type& typeOf(const StateType*);
const platform::Type& typeOf(const State*);
const platform::Type& typeOf(const StateManager*);

}  // namespace app
