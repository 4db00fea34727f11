#pragma once
// One thing that the player or the game may do. Code that must not be disturbed forbids it, and code that does it asks
// first.

#include <variant>

#include "engine/Prelude.h"

namespace Quarlo::Core {

/// A forbidder that is asked each time, so that it can allow or forbid.
class IForbidder {
public:
    virtual ~IForbidder() = default;
    /// `data` is what the asking code passes: a wish, an item, a menu, or null.
    virtual bool IsAllowed(Ref<Object> data) = 0;
};

class GameAction : public Asset {
public:
    /// An object, or a text that several places use together.
    using Forbidder = std::variant<Ref<Object>, std::string>;

    bool IsActionAllowed(Ref<Object> data = nullptr);
    void AddForbidder(Forbidder forbidder);
    void RemoveForbidder(const Forbidder& forbidder);
    /// Adds or removes a forbidder for several actions. Null entries are skipped.
    static void Forbid(std::initializer_list<Ref<GameAction>> actions, const Forbidder& forbidder, bool isForbidden);
    /// Runs `action` unless forbidden.
    void Raise();
    METHODS(Raise)

    Event<> action;
    Event<> onForbid;  // raised when the first forbidder is added
    Event<> onAllow;   // raised when the last forbidder is removed

    bool defaultForbidded = false;  // whether the action is forbidden while it has no forbidder
    FIELDS(defaultForbidded)

protected:
    /// Called after the action has happened.
    virtual void Reset() {}

private:
    /// Removes destroyed forbidders, because actions live as long as the game runs.
    void DropDestroyed();

    std::vector<Forbidder> forbidders;
    std::vector<Forbidder> spare;  // room for a copy of them, kept because some actions are asked about in every frame
    bool forbidded = false;
};

}  // namespace Quarlo::Core

using Quarlo::Core::GameAction;
using Quarlo::Core::IForbidder;
