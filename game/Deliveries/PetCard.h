#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Deliveries/Delivery.h"
#include "game/Economy/Progressbar.h"

/// A pet in a list: one that lives in the house, one that is locked, or one on its way.
/// Its owner fills it and hears of its buttons. No scene has one yet: the HUD shows a `DeliveryCard`.
class PetCard final : public Component {
public:
    /// Without pet and delivery it is one that opens at that level.
    void SetUp(Ref<Pet> newPet, int level, Ref<Delivery> newDelivery);
    void UpdateName();
    Ref<Pet> cat() const { return pet; }
    Ref<Delivery> delivery() const { return coming; }

    Callback<Ref<Pet>> onChangeName;
    Callback<Ref<Delivery>> onClaim;

    // ---- for its buttons ----
    void ChangeName() { onChangeName(pet); }
    /// Sooner, for an advert.
    void Accelerate();
    void Claim();
    METHODS(ChangeName, Accelerate, Claim)

    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<Image> catIcon;
    Ref<Label> catName, lblLevel, lblWillOpen, lblTime, lblReduceTime;
    Ref<IProgressbar> progressbar;                                  // of its affection
    std::vector<Ref<Entity>> onCatKnown, onCatUnknown, onDelivery;  // each shown in that case only
    Ref<Button> btnClaim;
    std::string localizationLockedCatKey = "UI/locked_cat", localizationGetKey = "UI/get_now",
                minusMinutesKey = "UI/minutes_long";
    float reduceTime = 1800;  // seconds for an advert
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
