#pragma once
#include "game/Common/IBootstrapService.h"
#include "game/Common/WishTutorials.h"
#include "game/Items/Item.h"
#include "game/Tutorials/WishTutorial.h"
#include "game/Wishes/Wish.h"

/// Gives each active wish the tutorial of its kind, and decides which one leads: only that one points.
class WishTutorialController final : public Component, public IBootstrapService, public IWishTutorials {
public:
    // ---- wishes come and go ----
    void ActivateForWishBehaviour(Ref<WishBehaviour> wish) override;
    void RemoveForWishBehaviour(Ref<WishBehaviour> wish) override { UnhandleWish(wish); }

    // ---- who leads ----
    void StartTutorial(Ref<WishBehaviour> wish) { HandleWish(wish, false); }
    void StartWishTutorial(Ref<WishBehaviour> wish) override;
    void StopWishTutorial(Ref<WishBehaviour> wish) override;
    Ref<WishTutorial> CurrentTutorial() const { return currentTutorial; }
    void SetCurrentTutorial(Ref<WishTutorial> tutorial);
    Ref<WishBehaviour> GuidedWish() const override { return currentTutorial ? currentTutorial->wish : nullptr; }

    bool HasTutorial(const Ref<WishBehaviour>& wish) const { return bool(TutorialFor(wish)); }
    /// In the order of their start.
    const std::vector<Ref<WishTutorial>>& ActiveTutorials() const { return activeTutorials; }

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFrame() override;

    // Set in the scene.
    std::vector<Ref<WishTutorial>> tutorials;  // one for each kind; when empty, all below this entity
    FIELDS(tutorials)

private:
    void OnWishActivated(Ref<Wish> wish) { ActivateForWishBehaviour(wish->Behaviour); }
    void OnWishRemoved(Ref<Wish> wish) { UnhandleWish(wish->Behaviour); }
    void OnItemTaked(Ref<Item> item);
    void OnNextTutorialStep(Ref<WishTutorial> tutorial);

    Ref<WishTutorial> TutorialFor(const Ref<WishBehaviour>& wish) const;
    /// False when its kind has no tutorial. Silent: it is counted, but does not lead.
    bool HandleWish(Ref<WishBehaviour> wish, bool silent);
    bool UnhandleWish(Ref<WishBehaviour> wish);
    /// Ends one that is over, the last one first.
    void CheckActiveTutorials();
    void Finish(size_t index);

    static constexpr const char* NUM_TUTORS = "NumTutors";  // this + wish id: how many were led to their end
    std::vector<Ref<WishBehaviour>> wishesQueue;            // active ones, the oldest first
    std::vector<Ref<WishTutorial>> activeTutorials;
    Ref<WishTutorial> currentTutorial;
    bool isInitialized = false;
};
