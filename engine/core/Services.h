/*
 * Builds the services of one core around its Play and passes the two searches on to those that
 * need them.
 */
#pragma once

#include "engine/core/CoreLogic.h"
#include "engine/powers/ServiceDeletionMatches.h"
#include "engine/refill/ServiceIntellij.h"
#include "engine/refill/ServiceShufflingField.h"
#include "engine/refill/ServiceSloughingField.h"

namespace engine {

// What a core works with, made for its rules.
struct CoreLogic::Services {
    explicit Services(Play& play)
        : searchMatch(play.rules),
          searchSteps(play.rules),
          deletionMatches(play),
          intellij(play, searchMatch, searchSteps),
          shufflingField(play, intellij, searchSteps) {}

    // Members are built in the order they are declared, so the searches must stay above intellij,
    // and intellij above shufflingField.
    ServiceSearchMatch searchMatch;
    ServiceSearchStepMatch searchSteps;
    ServiceDeletionMatches deletionMatches;
    ServiceSloughingField sloughingField;  // made for each level
    ServiceIntellij intellij;
    ServiceShufflingField shufflingField;
};

}  // namespace engine
