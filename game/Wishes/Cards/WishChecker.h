#pragma once
#include "game/Wishes/Cards/BirthSteps.h"
#include "game/Wishes/Cards/WishBox.h"
#include "game/Wishes/WishBehaviour.h"

/// Finds out how far the player is with a wish, and ticks the steps on its card or tells a story's panel. Each kind of
/// wish has its own class.
class WishChecker : public Component {
public:
    void SetUp(Ref<WishBehaviour> newWish, Ref<WishBox> newBox);
    void SetUp(Ref<WishBehaviour> newWish, Ref<IBirthOfPetView> view, Ref<IObjective> newObjective);
    /// The step the player is to do next, from 0; those before it are done.
    int waitingStepInd() const { return waitingStep; }
    void OnFrame() final;
    void OnDestroyed() override;

protected:
    /// Returns the step that the player has to do now, from 0. Returns `step`, the last answer, when that cannot be
    /// told.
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
    int skipFrames = 0;  // frames to wait after a change, so that the card does not flicker
    bool wasSatisfied = false;
};

/// Two steps, which is enough for most kinds: take the item, then use it.
template <class Wanted> class HoldingChecker : public WishChecker {
protected:
    int WaitedStep(int step) override {
        if (dynamic_cast<Wanted*>(Held().Get())) return 1;
        return wish->IsActive() ? 0 : step;
    }
};
