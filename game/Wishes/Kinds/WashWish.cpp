#include "game/Care/Bath.h"
#include "game/Care/CareItems.h"
#include "game/Effects/EffectsManager.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/OpenFloorWish.h"

/// All muddy, wherever it stands, until it has been carried into the bath and rinsed. Being carried does not break it.
class WashWishBehaviour final : public OpenFloorWish, public IWashWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        dirty = GetInChildren<DirtyScript>(true);
        bath = Scenes::Find<Bath>();
        if (dirty) OpenFloorWish::Run(forcedPoi);
    }
    bool IsValid(PetBehaviourCondition& blackboard) override {
        return IsInBath() ? !(item && item->holder) : OpenFloorWish::IsValid(blackboard);
    }
    void Exit() override {
        OpenFloorWish::Exit();
        soaped = false;
        onExit();
    }
    /// Withdrawn, it leaves no dirt behind that nobody is asked to wash off.
    void OnDestroyed() override {
        OpenFloorWish::OnDestroyed();
        if (dirty) dirty->SetDirty(0);
    }
    void OnHands(Ref<Item>) override { item->onTake.RemoveAll(this, &WishBehaviour::OnHands); }

    Routine WaitAtPoint() override {
        while (dirty->dirty() < 0.99f) {
            dirty->SetDirty(Blend(dirty->dirty(), 1.0f, Time::Delta() * 5));
            AWAIT(NextFrame());
        }
        if (StandsOnFloor()) EffectsSystem::EffectsManager::Instance()->SpotAppear(EffectsSystem::SpotType::Dirt, OnFloor());
        AWAIT(ActivationJob());
        if (item) item->busy = false;
        Play(anim);
        applyRootMotion = !IsInBath();  // there it sits where it was put
        while (dirty->dirty() > 0.01f) AWAIT(NextFrame());
        dirty->SetDirty(0);
        Satisfied();
        AWAIT(Pause(2));
    }
    Routine WishJob() override {
        if (pet) pet->SetEnabled(false);
        applyRootMotion = true;
        scaleY = 0.6f;
        AWAIT(PlayThrough(turnAnim));
        AWAIT(PlayThrough(jumpAnim));
        if (pet) pet->SetEnabled(true);
        AWAIT(Pause(1));
        SplashOnFloor(Body().Position());
        Play(shakingAnim);
        AWAIT(Pause(3));
    }

    bool CanTakeAsItem() override { return !soaped; }
    bool CanInteract(Ref<Item> with) override { return IsAppropriateItem(with) && IsInBath(); }
    bool IsAppropriateItem(Ref<Item> with) override { return !soaped && dynamic_cast<Shampoo*>(with.Get()); }
    void StartInteraction(Ref<Item> with, Ref<IItemHolder>) override {
        if (dynamic_cast<Shampoo*>(with.Get())) with->Use();
    }
    void Apply(Ref<Item> with, Ref<IItemHolder>) override {
        if (dynamic_cast<Shampoo*>(with.Get())) soaped = true;
    }

    bool IsSoaped() const override { return soaped; }
    void SetSoaped(bool value) override { soaped = value; }
    Event<>& OnExit() override { return onExit; }
    bool IsInBath() const {
        return bath && bath->wish() == Ref<IWashWish>(const_cast<WashWishBehaviour*>(this));
    }

    Ref<AnimationsContainer> turnAnim, jumpAnim, shakingAnim;  // out of the bath, and when it has landed
    FIELDS(turnAnim, jumpAnim, shakingAnim)
    void Check(ContentCheck& check) const override {
        WishBehaviour::Check(check);
        check.Needs(jumpAnim, "jumpAnim");
    }

private:
    Ref<DirtyScript> dirty;
    Ref<Bath> bath;
    bool soaped = false;
    Event<> onExit;
};

/// Into the bath, soap, water.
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
