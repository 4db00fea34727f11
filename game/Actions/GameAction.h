#pragma once
// One permission of the player or of the game's presentation. Whoever must not be disturbed forbids
// it; whoever performs it asks first.

#include <variant>

#include "engine/Prelude.h"

namespace Quarlo::Core {

/// A forbidder that is asked each time, and may allow.
class IForbidder {
public:
    virtual ~IForbidder() = default;
    /// `data` is whatever the asking code passes: the wish, the item, the menu, or nothing.
    virtual bool IsAllowed(Ref<Object> data) = 0;
};

class GameAction : public Asset {
public:
    /// An object, or a text that several places share as a token.
    using Forbidder = std::variant<Ref<Object>, std::string>;

    bool IsActionAllowed(Ref<Object> data = nullptr);
    void AddForbidder(Forbidder forbidder);
    void RemoveForbidder(const Forbidder& forbidder);
    /// Both for several at once; those that are not set are passed over.
    static void Forbid(std::initializer_list<Ref<GameAction>> actions, const Forbidder& forbidder, bool isForbidden);
    /// Runs `action` unless forbidden.
    void Raise();
    METHODS(Raise)

    Event<> action;
    Event<> onForbid;  // the first forbidder came
    Event<> onAllow;   // the last one left

    bool defaultForbidded = false;  // the answer while nobody forbids
    FIELDS(defaultForbidded)

protected:
    /// After it has happened.
    virtual void Reset() {}

private:
    /// Actions live for the whole run, their forbidders may not.
    void DropDestroyed();

    std::vector<Forbidder> forbidders;
    bool forbidded = false;
};

}  // namespace Quarlo::Core

using Quarlo::Core::GameAction;
using Quarlo::Core::IForbidder;
