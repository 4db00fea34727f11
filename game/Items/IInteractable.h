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
    /// The name that the player reads, as a term of the translations.
    virtual const std::string& interfaceName() const = 0;
    /// Of things that the player may mean equally well, the one with the highest gets the focus. What a click would do,
    /// the aim and Active() count more.
    virtual int priority() const = 0;
    /// True for things whose name can be read all the time, so that it need not be shown for the focus.
    virtual bool BearsName() const { return false; }
    /// Only abilities that are made for this type can act on it; see InteractAbility::typeOfInterface().
    virtual const std::type_info& InterfaceType() const = 0;
    virtual bool Active() const = 0;
    /// The interactable that really receives the action: this one, or the one that it forwards to.
    virtual Ref<IInteractable> Interface() = 0;
    /// A model's picture for the action button; empty means the default one.
    virtual std::string interfaceIcon() const = 0;
    /// After an ability acted on it.
    virtual void OnInteract(IInteractAbility& ability) = 0;
    virtual void OnFocusGet() = 0;
    virtual void OnFocusLost() = 0;
    /// Whether the action button does something to it. What is only looked at is neither lit up nor named.
    virtual bool AnswersAct() const { return true; }
    /// Whether using it now only opens a window that offers something, mostly for an advert, a ticket or money.
    virtual bool IsOffer() const { return false; }
    /// What using it costs, as a text or a term of the translations. Shown behind its name.
    virtual std::string price() const { return {}; }
};

/// The thing that it is a part of, or null.
inline Ref<Entity> ThingOf(const Ref<IInteractable>& one) {
    const Component* const component = dynamic_cast<const Component*>(ObjectOf(one.Get()));
    return component ? component->EntityRef() : nullptr;
}

/// Something that the player can do to an interactable.
class IInteractAbility {
public:
    virtual ~IInteractAbility() = default;
    virtual int PriorityWeight() const = 0;
    /// With null: whether it can act without a target.
    virtual bool CanUse(Ref<IInteractable> interactable) = 0;
    /// True when it has acted.
    virtual bool InteractWith(Ref<IInteractable> interactable) = 0;
    virtual bool Use() = 0;
    /// True while it is busy: no other ability may act then.
    virtual bool running() const = 0;
};

}  // namespace Quarlo::Interactions

using Quarlo::Interactions::IInteractAbility;
using Quarlo::Interactions::IInteractable;
using Quarlo::Interactions::ThingOf;
