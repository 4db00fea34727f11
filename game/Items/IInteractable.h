#pragma once
#include <string>
#include <typeinfo>

#include "engine/Prelude.h"

namespace Quarlo::Interactions {

class IInteractAbility;

/// Anything the player can focus and act on.
class IInteractable {
public:
    virtual ~IInteractable() = default;
    /// What the player reads; also a text term.
    virtual const std::string& interfaceName() const = 0;
    /// Whose name that is: it stands beside that one.
    virtual const IInteractable& Named() const { return *this; }
    /// Rank among those that cannot be acted on now; higher first.
    virtual int priority() const = 0;
    /// It can be read over it all the time.
    virtual bool BearsName() const { return false; }
    /// The kind that an ability must be made for.
    virtual const std::type_info& InterfaceType() const = 0;
    virtual bool Active() const = 0;
    /// Who really receives the action: itself, or somebody it forwards to.
    virtual Ref<IInteractable> Interface() = 0;
    /// A model's picture for the action button; empty means the default one.
    virtual std::string interfaceIcon() const = 0;
    /// After an ability acted on it.
    virtual void OnInteract(IInteractAbility& ability) = 0;
    virtual void OnFocusGet() = 0;
    virtual void OnFocusLost() = 0;
    /// Whether the action button does something to it. What is only looked at is neither lit up nor named.
    virtual bool AnswersAct() const { return true; }
    /// Full paws put down what they hold to use it. Not for what only has something to sell.
    virtual bool IsWorthFreePaws() const { return true; }
};

/// Something that the player can do to an interactable.
class IInteractAbility {
public:
    virtual ~IInteractAbility() = default;
    virtual int PriorityWeight() const = 0;
    /// Null: whether it can act without a target.
    virtual bool CanUse(Ref<IInteractable> interactable) = 0;
    /// True when it has acted.
    virtual bool InteractWith(Ref<IInteractable> interactable) = 0;
    virtual bool Use() = 0;
    /// Busy: nobody else may act meanwhile.
    virtual bool running() const = 0;
};

}  // namespace Quarlo::Interactions

using Quarlo::Interactions::IInteractAbility;
using Quarlo::Interactions::IInteractable;
