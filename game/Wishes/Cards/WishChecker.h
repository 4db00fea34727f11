#pragma once
#include "game/Wishes/Cards/BirthSteps.h"
#include "game/Wishes/Cards/WishBox.h"
#include "game/Wishes/WishBehaviour.h"

/// Finds out how far the player is with a wish, and ticks the steps on its card, or tells a story's panel
/// of them. One class per kind.
class WishChecker : public Component {
public:
    void SetUp(Ref<WishBehaviour> newWish, Ref<WishBox> newBox);
    void SetUp(Ref<WishBehaviour> newWish, Ref<IBirthOfPetView> view, Ref<IObjective> newObjective);
    /// The step the player is to do next, from 0; those before it are done.
    int waitingStepInd() const { return waitingStep; }
    void OnFrame() final;
    void OnDestroyed() override;

protected:
    /// The step the player has to do now, from 0; `step` when nothing can be said.
    virtual int WaitedStep(int step) = 0;
    /// What the player holds. May be absent.
    Ref<Item> Held();
    /// Whether the player carries the wishing pet.
    bool HoldsPet();

    Ref<WishBehaviour> wish;

private:
    void TickCard();
    void TellView();
    void OnObjectiveSatisfied();

    Ref<WishBox> box;
    Ref<IBirthOfPetView> birthOfPetView;
    Ref<IObjective> objective;
    Ref<IItemHolder> hands;
    int waitingStep = 0, prevWaitedStep = 0;
    int skipFrames = 0;  // a change must last, or the card would flicker
    bool wasSatisfied = false;
};

/// Take it, then use it: enough for most kinds.
template <class Wanted> class HoldingChecker : public WishChecker {
protected:
    int WaitedStep(int step) override {
        if (dynamic_cast<Wanted*>(Held().Get())) return 1;
        return wish->IsActive() ? 0 : step;
    }
};
