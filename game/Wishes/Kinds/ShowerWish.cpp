#include "game/Effects/EffectsManager.h"
#include "game/Pets/Pet.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Wishes/Kinds/TubWish.h"
#include "game/Wishes/WishesManager.h"

/// The muddy pet hops into the tub by itself and waits for soap and water.
class ShowerWishBehaviour final : public TubWish<WishBehaviour> {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        dirty = GetInChildren<DirtyScript>(true);
        bath = Scenes::Find<Bath>();
        if (!dirty || !bath) return Log::Error(this, "[Wish] a shower needs a tub, and a pet that can be dirty");
        if (bath->CurrentCharacter()) return;  // `WishesManager` tries again later
        WishBehaviour::Run(forcedPoi);
        if (!valid) return;
        Vec3 spot = GetEntity().Position();
        spot.y = HeightAreasManager::FloorHeight(spot);
        if (StandsOnFloor()) EffectsSystem::EffectsManager::Instance()->SpotAppear(EffectsSystem::SpotType::Dirt, spot);
        gettingDirty = StartRoutine(BecomeDirty());
    }
    Routine WaitAtPoint() override {
        atPoint = true;
        bath->Seat(Get<Pet>());
        AWAIT(ActivationJob());
        Play(anim);
        while (dirty && dirty->dirty() > CLEAN) AWAIT(NextFrame());
        bath->BubblesOff();
        AWAIT(NextFrame());
        Satisfied();
        AWAIT(Pause(2));
    }

    bool IsAppropriateItem(Ref<Item> with) override { return IsShampoo(with); }
    bool CanApply(Ref<Item> with) override { return WishBehaviour::CanApply(with) && !soaped; }
    bool RinsesItself() const override { return true; }

protected:
    void GiveBack() override {
        TubWish::GiveBack();
        atPoint = false;
    }
    void OnDestroyed() override {
        TubWish::OnDestroyed();
        gettingDirty.Stop();
    }

private:
    static constexpr float CLEAN = 0.01f;
    /// Runs beside the pet's behaviour: it makes the pet muddy on its way to the tub, and clean when the player has
    /// used soap and water.
    Routine BecomeDirty() {
        while (dirty->dirty() < 0.99f) {
            dirty->SetDirty(Blend(dirty->dirty(), 1.0f, Time::Delta() * 5));
            AWAIT(NextFrame());
        }
        while (!(atPoint && soaped && bath && bath->waterSwitch && bath->waterSwitch->IsOn())) {
            if (IsTubTaken()) co_return WishesManager::Instance()->WishIsNotValid(this, false, true);
            AWAIT(NextFrame());
        }
        while (dirty->dirty() > CLEAN) {
            dirty->SetDirty(Blend(dirty->dirty(), 0.0f, Time::Delta() * 3));
            AWAIT(NextFrame());
        }
        dirty->SetDirty(0);
        soaped = false;
    }

    /// Whether another pet was put into the tub before this one arrived.
    bool IsTubTaken() const {
        return !atPoint && bath && bath->CurrentCharacter() && !(bath->CurrentCharacter() == Get<Pet>());
    }

    bool atPoint = false;
    RoutineHandle gettingDirty;
};

REGISTER(ShowerWishBehaviour, WishBehaviour)
