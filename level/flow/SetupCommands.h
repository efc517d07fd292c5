#pragma once

#include "level/flow/CommandBase.h"

// A level from its loading to its release. It may be started again and again in between.
namespace level {

struct InitializeGameCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(const InitializeGameVO& payload) const;
};

struct StartGameCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(float delay) const;

private:
    void setUpProgress() const;
};

// Goes on with a play that was lost, after the player got more moves.
struct ContinueGameCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(float delay) const;
};

struct FinishGameCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct ResetGameCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct ReleaseGameCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

}  // namespace level
