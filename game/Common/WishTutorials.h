#pragma once
#include "engine/Prelude.h"

class WishBehaviour;

/// Shows the player what a wish needs. The implementation registers as a `SceneObject` without id.
class IWishTutorials {
public:
    virtual ~IWishTutorials() = default;
    /// To be called for a new active wish, which the player may not know yet. Also for wishes that `WishesManager` does
    /// not know.
    virtual void ActivateForWishBehaviour(Ref<WishBehaviour> wish) = 0;
    virtual void RemoveForWishBehaviour(Ref<WishBehaviour> wish) = 0;
    /// The player wants help with this wish, or does not want it any more.
    virtual void StartWishTutorial(Ref<WishBehaviour> wish) = 0;
    virtual void StopWishTutorial(Ref<WishBehaviour> wish) = 0;
    /// The wish for which the player is getting help, or null.
    virtual Ref<WishBehaviour> GuidedWish() const = 0;
    Event<Ref<WishBehaviour>> OnChangeTutorial;
};

/// The stories that teach a new player the game. The implementation registers as a `SceneObject` without id.
class IScenarios {
public:
    virtual ~IScenarios() = default;
    virtual bool IsTutorialCompleted() const = 0;
    /// Whether a story is running now.
    virtual bool IsAnyScenarioActive() const = 0;
};
