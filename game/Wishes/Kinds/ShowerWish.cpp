#include "game/Care/Bath.h"
#include "game/Care/CareItems.h"
#include "game/Effects/EffectsManager.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Wishes/WishBehaviour.h"

/// All muddy, it hops into the tub by itself and waits for soap and water.
class ShowerWishBehaviour final : public WishBehaviour, public IWashWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        dirty = GetInChildren<DirtyScript>(true);
        bath = Scenes::Find<Bath>();
        if (!dirty || !bath) return Log::Error(this, "[Wish] a shower needs a tub, and a pet that can be dirty");
        WishBehaviour::Run(forcedPoi);
        if (!valid) return;
        Vec3 spot = GetEntity().Position();
        spot.y = HeightAreasManager::FloorHeight(spot);
        if (StandsOnFloor()) EffectsSystem::EffectsManager::Instance()->SpotAppear(EffectsSystem::SpotType::Dirt, spot);
        gettingDirty = StartRoutine(BecomeDirty());
    }
    Routine WaitAtPoint() override {
        atPoint = true;
        AWAIT(ActivationJob());
        Play(anim);
        while (dirty && dirty->dirty() > CLEAN) AWAIT(NextFrame());
        bath->BubblesOff();
        AWAIT(NextFrame());
        Satisfied();
        AWAIT(Pause(2));
    }
    Routine WishJob() override {
        pet->SetEnabled(true);
        applyRootMotion = applyGravity = true;
        AWAIT(Pause(1));
        SplashOnFloor(Body().Position());
        Play(shakingAnim);
        AWAIT(Pause(3));
    }

    bool IsAppropriateItem(Ref<Item> with) override { return IsShampoo(with); }
    bool CanApply(Ref<Item> with) override { return WishBehaviour::CanApply(with) && !soaped; }
    void StartInteraction(Ref<Item> with, Ref<IItemHolder>) override {
        if (IsShampoo(with)) with->Use();
    }
    void Apply(Ref<Item> with, Ref<IItemHolder>) override {
        if (!IsShampoo(with)) return;
        soaped = true;
        bath->BubblesOn();
    }

    bool IsSoaped() const override { return soaped; }
    void SetSoaped(bool value) override { soaped = value; }
    Event<>& OnExit() override { return onExit; }

    Ref<AnimationsContainer> shakingAnim;
    FIELDS(shakingAnim)

protected:
    void GiveBack() override {
        if (std::exchange(atPoint, false) && bath) bath->BubblesOff();
    }
    void OnDestroyed() override {
        WishBehaviour::OnDestroyed();
        gettingDirty.Stop();
        if (dirty) dirty->SetDirty(0);
    }

private:
    static constexpr float CLEAN = 0.01f;
    static bool IsShampoo(const Ref<Item>& with) { return dynamic_cast<Shampoo*>(with.Get()); }
    /// Beside the pet's own doings: muddy on the way, clean once soap and water have met.
    Routine BecomeDirty() {
        while (dirty->dirty() < 0.99f) {
            dirty->SetDirty(Blend(dirty->dirty(), 1.0f, Time::Delta() * 5));
            AWAIT(NextFrame());
        }
        while (!(atPoint && soaped && bath && bath->waterSwitch && bath->waterSwitch->IsOn())) AWAIT(NextFrame());
        while (dirty->dirty() > CLEAN) {
            dirty->SetDirty(Blend(dirty->dirty(), 0.0f, Time::Delta() * 3));
            AWAIT(NextFrame());
        }
        dirty->SetDirty(0);
        soaped = false;
    }

    Ref<DirtyScript> dirty;
    Ref<Bath> bath;
    bool soaped = false, atPoint = false;
    RoutineHandle gettingDirty;
    Event<> onExit;
};

REGISTER(ShowerWishBehaviour, WishBehaviour)
