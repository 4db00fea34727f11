#pragma once
#include "game/Common/IBootstrapService.h"
#include "game/Common/WishTutorials.h"
#include "game/Items/Item.h"
#include "game/Tutorials/WishTutorial.h"
#include "game/Wishes/Wish.h"

/// Starts the tutorial for each active wish, and decides which one is the current. Only that one points at things.
class WishTutorialController final : public Component, public IBootstrapService, public IWishTutorials {
public:
    // ---- wishes come and go ----
    void ActivateForWishBehaviour(Ref<WishBehaviour> wish) override;
    void RemoveForWishBehaviour(Ref<WishBehaviour> wish) override { UnhandleWish(wish); }

    // ---- choosing the current tutorial ----
    void StartTutorial(Ref<WishBehaviour> wish) { HandleWish(wish, false); }
    void StartWishTutorial(Ref<WishBehaviour> wish) override;
    void StopWishTutorial(Ref<WishBehaviour> wish) override;
    Ref<WishTutorial> CurrentTutorial() const { return currentTutorial; }
    void SetCurrentTutorial(Ref<WishTutorial> tutorial);
    Ref<WishBehaviour> GuidedWish() const override { return currentTutorial ? currentTutorial->wish : nullptr; }

    bool HasTutorial(const Ref<WishBehaviour>& wish) const { return bool(TutorialFor(wish)); }
    /// In the order in which they were started.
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
    /// Starts the tutorial for a wish. False when there is none for its kind. `silent`: it does not become the current
    /// one.
    bool HandleWish(Ref<WishBehaviour> wish, bool silent);
    bool UnhandleWish(Ref<WishBehaviour> wish);
    /// Ends a tutorial whose wish is over. Looks at the last one first.
    void CheckActiveTutorials();
    void Finish(size_t index);

    // Key of the saved game, followed by the wish's id: how many tutorials the player has finished.
    static constexpr const char* NUM_TUTORS = "NumTutors";
    std::vector<Ref<WishBehaviour>> wishesQueue;  // active ones, the oldest first
    std::vector<Ref<WishTutorial>> activeTutorials;
    Ref<WishTutorial> currentTutorial;
    bool isInitialized = false;
};
