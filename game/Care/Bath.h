#pragma once
// The tub in which pets are washed: put one in, soap it, turn on the water. It jumps out when it is clean.

#include "game/Care/Appliances.h"
#include "game/Interactions/InteractableProvider.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Looks/PetLooks.h"

class Bath;

/// A wish to be washed, as the bath knows it.
class IWashWish {
public:
    virtual ~IWashWish() = default;
    virtual bool IsSoaped() const = 0;
    virtual void SetSoaped(bool soaped) = 0;
    /// The pet does something else now.
    virtual Event<>& OnExit() = 0;
    /// True when the wish washes the pet itself. Otherwise the bath's water does it, with or without soap.
    virtual bool RinsesItself() const { return false; }
};

/// What a pet without a washing wish does in the bath: it sits there until it is clean, and the player can soap it. The
/// bath adds this behaviour to the pet and takes it away again.
class PetInBathBehaviour final : public ClipMovedBehaviour, public IInteractable, public IInterfaceApplyItem {
public:
    int priority() const override { return 11; }
    using ClipMovedBehaviour::Init;
    void Init(Ref<PetAI> newAi) override;
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    const std::string& interfaceName() const override;
    std::string interfaceIcon() const override;
    const std::type_info& InterfaceType() const override { return typeid(Interactable); }
    bool Active() const override { return running && pet; }
    Ref<IInteractable> Interface() override { return this; }
    void OnInteract(IInteractAbility&) override {}
    void OnFocusGet() override {}
    void OnFocusLost() override {}

    Ref<HandsAnimationSettings> ApplyAnimation() override;
    void ApplyProcess(Ref<Item>, Ref<IItemHolder>, const std::string&) override {}
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    bool CanInteract(Ref<Item>) override { return running; }
    bool CanApply(Ref<Item> item) override;
    bool IsAppropriateItem(Ref<Item> item) override { return CanApply(item); }
    void StartInteraction(Ref<Item> item, Ref<IItemHolder> holder) override;
    std::optional<Vec3> TouchedPlace(Ref<Item> item) override;

    Event<> onExit;
    bool soaped = false;
    Ref<Bath> bath;

    // Set in the scene.
    Ref<AnimationsContainer> sitAnim, turnAnim, jumpAnim;
    FIELDS(sitAnim, turnAnim, jumpAnim)

private:
    Ref<Item> petItem;
    Ref<DirtyScript> dirty;
    Ref<InteractableProvider> provider;  // on the pet, so that it can be soaped
};

class Bath final : public CareTarget {
public:
    bool CanApply(Ref<Item> item) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    void StartInteraction(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The head of the pet in it, on the side of the player's right paw.
    std::optional<Vec3> TouchedPlace(Ref<Item> item) override;
    /// Leads the player to where the pet in the tub can be soaped.
    void BringPlayer(Callback<> onArrival = {});
    void BubblesOff();
    /// Puts a pet into the bath, because its wish has led it here. It stays until it does something else.
    void Seat(Ref<Pet> pet);
    /// The pet in it.
    Ref<Pet> CurrentCharacter() const { return currentCharacter; }
    Ref<IWashWish> wish() const { return washWish; }

    void OnFrame() override;

    // Set in the scene.
    Ref<WaterSwitch> waterSwitch;
    Ref<Entity> waterLevel;                     // the surface
    Ref<Entity> offPosition, onPosition;        // its places without and with water
    Ref<Entity> placePoint;                     // of the pet
    Ref<Entity> playerPoint;                    // while it is soaped
    Vec2 applyPositionCorrection{1.52f, 6.5f};  // the player's eyes at `playerPoint`: height in metres, tilt in degrees
    Ref<Entity> bubbles;                        // while the pet is soaped
    Ref<AnimationsContainer> inBathAnim;
    Ref<PetInBathBehaviour> inBathBehaviour;  // lent to pets without a washing wish
    FIELDS(waterSwitch, waterLevel, offPosition, onPosition, placePoint, playerPoint, applyPositionCorrection, bubbles,
           inBathAnim, inBathBehaviour)
    void Check(ContentCheck& check) const override;

private:
    bool IsBusy() const;
    bool WantsSoap() const;
    void ApplyPet(Ref<Pet> pet, Ref<Item> item, Ref<IItemHolder> holder);
    void ApplyShampoo(Ref<Item> shampoo, Ref<IItemHolder> holder);
    void Rinse();
    void Taked(Ref<Item>) { Leave(); }
    void Leave();

    Ref<Pet> currentCharacter;
    Ref<DirtyScript> dirty;
    Ref<IWashWish> washWish;
};
