#pragma once
#include "game/Birth/BirthOfPetConfig.h"
#include "game/Birth/View/WorldTimerView.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Pet.h"

/// The clock over the basket, as paws reach it: ends it for an advert or a ticket.
class SkipBirthTimerApplyItem final : public InterfaceApplyItem {
public:
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The mother, over whom it lies. She may get another name meanwhile.
    const IInteractable& Named() const override { return mother ? mother->Named() : InterfaceApplyItem::Named(); }
    const std::string& interfaceName() const override {
        return mother ? mother->interfaceName() : InterfaceApplyItem::interfaceName();
    }

    Ref<Item> mother;
};

/// The basket by the sofa. Closed it tells how many hearts are missing; later a mother lies in it, and her kitten.
class MaternityBox final : public InterfaceApplyItem, public IMaternityBox {
public:
    // ---- for the story ----
    /// She loses her wish, walks to the basket and stays. The answer tells when she has lain down.
    Ref<PregnantLayingBehaviour> SetMother(Ref<Pet> pet);
    void SetKitten(Ref<Pet> pet);
    /// Back to normal life. The kitten never has ordinary wishes.
    void FreeMother(Ref<Pet> pet);
    void FreeKitten(Ref<Pet> pet);
    Ref<WorldTimerView> TimerView() const { return timerView; }

    // ---- for the pets that arrive ----
    void PlaceMother(Ref<Pet> pet) override;
    void PlaceKitten(Ref<Pet> pet) override;

    // ---- for the player ----
    /// Hearts until it opens.
    int Rest() const;
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override { return !item && Rest() > 0; }
    bool IsWorthFreePaws() const override { return false; }  // it only tells how many are missing
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<BirthOfPetConfig> config;
    Ref<PointOfInterest> poi, kittenPoi;  // their places
    Ref<PregnantLayingBehaviour> layingBehaviour;
    Ref<KittenLayingBehaviour> kittenLayingBehaviour;
    Ref<AnimationsContainer> playAnimation, careAnimation;  // expecting, and with the kitten before her
    Ref<AnimationsContainer> kittenAnimation;
    Ref<WorldTimerView> timerView;
    Ref<SkipBirthTimerApplyItem> skipBirthTimerApplyItem;  // there while the clock is
    Ref<Entity> decorations;                               // there once it is open; may be absent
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
