#include <cmath>

#include "game/Care/Bath.h"
#include "game/Care/CareItems.h"
#include "game/Effects/EffectsManager.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Wishes/Cards/WishChecker.h"

/// All muddy, wherever it stands, until it has been carried into the bath and rinsed. Being carried does not break it.
class WashWishBehaviour final : public WishBehaviour, public IWashWish {
public:
    void Run(Ref<PointOfInterest>) override {
        dirty = GetInChildren<DirtyScript>(true);
        bath = Scenes::Find<Bath>();
        valid = bool(dirty);
        if (valid) ActivateBehaviour();
    }
    bool IsValid(PetBehaviourCondition&) override {
        // In the tub it stays, whatever lies beside that.
        return !(item && item->holder) && (IsInBath() || (HasRoom() && (WasActivated || (StandsOnFloor() && !IsOnStairs()))));
    }
    void Enter() override {
        WishBehaviour::Enter();
        if (!running) return;
        condition->SetTargetPoints(Body().Position(), condition->targetPoint);
        targetPosition = Body().Position();
        lookDirection = Body().Forward();
        lookRotation = LookRotation(lookDirection);
        applyGravity = true;
    }
    void Exit() override {
        WishBehaviour::Exit();
        soaped = false;
        onExit();
    }
    /// Withdrawn, it leaves no dirt behind that nobody is asked to wash off.
    void OnDestroyed() override {
        WishBehaviour::OnDestroyed();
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
    static constexpr float ROOM = 1.5f;  // metres from every place where another pet may settle
    /// Asked anew whenever the pet has gone a little way.
    bool HasRoom() {
        const Vec3 now = GetEntity().Position();
        if (glm::distance(now, prevPos) <= 0.5f) return prevRes;
        prevPos = now;
        const Ref<PointOfInterest> nearest = PointOfInterest::GetNearestPoint(now, -1, true, false);
        if (!nearest) return prevRes = true;
        const Vec3 way = nearest->GetEntity().Position() - now;  // on the ground plan: a place on a high shelf counts, too
        return prevRes = std::hypot(way.x, way.z) > ROOM;
    }
    Vec3 OnFloor() const {
        const Vec3 at = GetEntity().Position();
        return {at.x, HeightAreasManager::FloorHeight(at), at.z};
    }
    bool StandsOnFloor() const { return GetEntity().Position().y <= OnFloor().y + 0.1f; }
    /// There the player cannot reach it between the posts.
    bool IsOnStairs() const {
        constexpr float step = 0.5f;
        const Vec3 at = OnFloor();
        for (const Vec3 side : {RIGHT, -RIGHT, FORWARD, -FORWARD})
            if (std::abs(HeightAreasManager::FloorHeight(at + side * step) - at.y) > 0.02f) return true;
        return false;
    }
    Routine PlayThrough(Ref<AnimationsContainer> movement) {
        if (!movement) co_return;
        Play(movement);
        AWAIT(Pause(movement->GetDuration(skeletonType, 1)));
    }

    Ref<DirtyScript> dirty;
    Ref<Bath> bath;
    bool soaped = false, prevRes = true;
    Vec3 prevPos{-1000};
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

REGISTER(WashWishBehaviour, WishBehaviour)
REGISTER(PetWashChecker, WishChecker)
