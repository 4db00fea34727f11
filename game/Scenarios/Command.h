#pragma once
#include "engine/Prelude.h"

namespace Purrwick::Scenarios {

/// A change to the game that a story makes in one of its steps.
class ICommand {
public:
    virtual ~ICommand() = default;
    virtual void Execute() = 0;
    /// Called before the step begins, for commands that need preparation.
    virtual void Prepare() = 0;
};

class Command : public Asset, public ICommand {
public:
    void Prepare() override {}
};

}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::Command;
