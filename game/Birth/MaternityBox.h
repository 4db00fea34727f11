#pragma once
#include "game/Birth/BirthOfPetConfig.h"
#include "game/Birth/View/WorldTimerView.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Pet.h"

/// Makes the clock over the basket something that the player can act on, to end the wait for an advert or a ticket.
class SkipBirthTimerApplyItem final : public InterfaceApplyItem {
public:
    bool IsOffer() const override { return true; }
    bool CanInteract(Ref<Item> item) override { return !item; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The clock is named after the mother, who lies under it. Asked each time, because the player may rename her.
    const std::string& interfaceName() const override {
        return mother ? mother->interfaceName() : InterfaceApplyItem::interfaceName();
    }
    /// Says behind her name that a click is not for her, but ends the wait.
    std::string price() const override { return "UI/skip_wait"; }

    Ref<Item> mother;
};

/// The basket by the sofa. While it is closed, it tells the player how many hearts are missing. Later a mother lies in
/// it with her kitten.
class MaternityBox final : public InterfaceApplyItem, public IMaternityBox {
public:
    // ---- for the story ----
    /// Takes away the pet's wish and lets it walk to the basket and stay there. `OnLay` of the returned behaviour tells
    /// when it has lain down.
    Ref<PregnantLayingBehaviour> SetMother(Ref<Pet> pet);
    void SetKitten(Ref<Pet> pet);
    /// Lets a pet out of the basket. A mother may then have wishes again; a kitten never has ordinary ones.
    void FreeMother(Ref<Pet> pet);
    void FreeKitten(Ref<Pet> pet);
    Ref<WorldTimerView> TimerView() const { return timerView; }

    // ---- for the pets that arrive ----
    void PlaceMother(Ref<Pet> pet) override;
    void PlaceKitten(Ref<Pet> pet) override;

    // ---- for the player ----
    /// How many hearts are missing until the basket opens.
    int Rest() const;
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override { return !item && Rest() > 0; }
    bool IsOffer() const override { return true; }
    std::string price() const override { return {}; }  // it only tells how many hearts are missing
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<BirthOfPetConfig> config;
    Ref<PointOfInterest> poi, kittenPoi;  // where mother and kitten lie
    Ref<PregnantLayingBehaviour> layingBehaviour;
    Ref<KittenLayingBehaviour> kittenLayingBehaviour;
    // The mother's pose while she is expecting, and later with her kitten.
    Ref<AnimationsContainer> playAnimation, careAnimation;
    Ref<AnimationsContainer> kittenAnimation;
    Ref<WorldTimerView> timerView;
    Ref<SkipBirthTimerApplyItem> skipBirthTimerApplyItem;  // active while the clock is shown
    Ref<Entity> decorations;                               // shown once the basket is open; may be absent
    std::string MaternityBoxHeadler = "UI/maternity_closed", MaternityBoxMessage = "UI/maternity_message";
    FIELDS(config, poi, kittenPoi, layingBehaviour, kittenLayingBehaviour, playAnimation, careAnimation,
           kittenAnimation, timerView, skipBirthTimerApplyItem, decorations, MaternityBoxHeadler, MaternityBoxMessage)
    void Check(ContentCheck& check) const override;

private:
    void RefreshInteractability();
    void TimerShown();
    void TimerHidden();
    void Hand(Ref<Pet> pet, Ref<StayingBehaviour> behaviour);
    void Release(Ref<Pet> pet, Ref<StayingBehaviour> behaviour);
    static void Lay(Ref<Pet> pet, Ref<PointOfInterest> place, Ref<AnimationsContainer> pose);
};
