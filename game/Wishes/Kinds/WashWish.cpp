#include "game/Effects/EffectsManager.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/OpenFloorWish.h"
#include "game/Wishes/Kinds/TubWish.h"

/// The pet is muddy wherever it stands, until the player has carried it into the bath and washed it. Picking it up does
/// not interrupt the wish.
class WashWishBehaviour final : public TubWish<OpenFloorWish> {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        dirty = GetInChildren<DirtyScript>(true);
        bath = Scenes::Find<Bath>();
        if (dirty) OpenFloorWish::Run(forcedPoi);
    }
    bool IsValid(PetBehaviourCondition& blackboard) override {
        return IsInBath() ? !(item && item->holder) : OpenFloorWish::IsValid(blackboard);
    }
    void OnHands(Ref<Item>) override { item->onTake.RemoveAll(this, &WishBehaviour::OnHands); }

    Routine WaitAtPoint() override {
        while (dirty->dirty() < 0.99f) {
            dirty->SetDirty(Blend(dirty->dirty(), 1.0f, Time::Delta() * 5));
            AWAIT(NextFrame());
        }
        if (StandsOnFloor())
            EffectsSystem::EffectsManager::Instance()->SpotAppear(EffectsSystem::SpotType::Dirt, OnFloor());
        AWAIT(ActivationJob());
        if (item) item->busy = false;
        Play(anim);
        applyRootMotion = !IsInBath();  // in the bath it stays where it was put
        while (dirty->dirty() > 0.01f) AWAIT(NextFrame());
        dirty->SetDirty(0);
        Satisfied();
        AWAIT(Pause(2));
    }

    bool CanTakeAsItem() override { return !soaped; }
    bool CanInteract(Ref<Item> with) override { return IsAppropriateItem(with) && IsInBath(); }
    bool IsAppropriateItem(Ref<Item> with) override { return !soaped && IsShampoo(with); }
    bool IsInBath() const { return bath && bath->wish() == Ref<IWashWish>(const_cast<WashWishBehaviour*>(this)); }
};

/// The steps: carry the pet into the bath, use soap, then water.
class PetWashChecker final : public WishChecker {
protected:
    int WaitedStep(int step) override {
        const WashWishBehaviour* wash = dynamic_cast<WashWishBehaviour*>(wish.Get());
        if (!wash) return step;
        if (wash->State() == WishBehaviourState::Satisfied) return 3;
        if (wash->IsSoaped()) return 2;
        if (wash->IsInBath()) return 1;
        return wash->IsActive() ? 0 : step;
    }
};

REGISTER(WashWishBehaviour, OpenFloorWish)
REGISTER(PetWashChecker, WishChecker)
