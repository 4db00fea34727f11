#pragma once
#include "engine/Prelude.h"

namespace Purrwick::Scenarios {

/// One thing that is done to the game when a story says so.
class ICommand {
public:
    virtual ~ICommand() = default;
    virtual void Execute() = 0;
    /// Ahead of time, for what needs it.
    virtual void Prepare() = 0;
};

class Command : public Asset, public ICommand {
public:
    void Prepare() override {}
};

}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::Command;
