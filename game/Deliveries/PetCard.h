#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Deliveries/Delivery.h"
#include "game/Economy/Progressbar.h"

/// A card for a list of pets: a pet in the house, a locked one, or one that is being delivered. The owner of the list
/// fills it and listens to its buttons. No scene has one yet; the HUD uses `DeliveryCard`.
class PetCard final : public Component {
public:
    /// If pet and delivery are null, the card shows a pet that comes at that level.
    void SetUp(Ref<Pet> newPet, int level, Ref<Delivery> newDelivery);
    void UpdateName();
    Ref<Pet> cat() const { return pet; }
    Ref<Delivery> delivery() const { return coming; }

    Callback<Ref<Pet>> onChangeName;
    Callback<Ref<Delivery>> onClaim;

    // ---- called by its buttons ----
    void ChangeName() { onChangeName(pet); }
    /// Lets the delivery arrive earlier, for an advert.
    void Accelerate();
    void Claim();
    METHODS(ChangeName, Accelerate, Claim)

    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<Image> catIcon;
    Ref<Label> catName, lblLevel, lblWillOpen, lblTime, lblReduceTime;
    Ref<IProgressbar> progressbar;                                  // shows the pet's affection
    std::vector<Ref<Entity>> onCatKnown, onCatUnknown, onDelivery;  // shown only in that case
    Ref<Button> btnClaim;
    std::string localizationLockedCatKey = "UI/locked_cat", localizationGetKey = "UI/get_now",
                minusMinutesKey = "UI/minutes_long";
    float reduceTime = 1800;  // seconds by which an advert shortens the delivery
    FIELDS(catIcon, catName, lblLevel, lblWillOpen, lblTime, lblReduceTime, progressbar, onCatKnown, onCatUnknown,
           onDelivery, btnClaim, localizationLockedCatKey, localizationGetKey, minusMinutesKey, reduceTime)

private:
    static int GetMinutes(float sec) { return int(sec / 60); }
    void OnUpdateTranslate();
    void WriteReduction();
    void Accelerated();

    Ref<Pet> pet;
    Ref<Delivery> coming;
    int neededLevel = 0;
    float prevAff = -1, updateInterval = 0;
};
