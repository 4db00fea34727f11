#pragma once
#include "engine/Prelude.h"

class WishBehaviour;

/// Leads the player to what a wish needs. Whoever does so registers as a scene object without id.
class IWishTutorials {
public:
    virtual ~IWishTutorials() = default;
    /// It may still need to be shown. Also for wishes that no roster knows.
    virtual void ActivateForWishBehaviour(Ref<WishBehaviour> wish) = 0;
    virtual void RemoveForWishBehaviour(Ref<WishBehaviour> wish) = 0;
    /// The player wants to be led there, and then no longer.
    virtual void StartWishTutorial(Ref<WishBehaviour> wish) = 0;
    virtual void StopWishTutorial(Ref<WishBehaviour> wish) = 0;
    /// The wish that the player is being led to; null when there is none.
    virtual Ref<WishBehaviour> GuidedWish() const = 0;
    Event<Ref<WishBehaviour>> OnChangeTutorial;
};

/// The story that teaches a new player the game. Whoever tells it registers as a scene object without id.
class IScenarios {
public:
    virtual ~IScenarios() = default;
    virtual bool IsTutorialCompleted() const = 0;
    /// Part of it is being told right now.
    virtual bool IsAnyScenarioActive() const = 0;
};
