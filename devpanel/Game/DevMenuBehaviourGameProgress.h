/*
 * Declares the page that changes the player's progress from the developer panel. Its managers come
 * from outside, its widgets are created by SetWidgets, and the numbers at the end carry a tester's
 * choice from a list or field to the button that uses it.
 */
#pragma once
#include "devpanel/Game/CustomDevMenuBehaviour.h"
#include "devpanel/Widgets/DropdownWidget.h"
#include "devpanel/Widgets/GroupWidget.h"
#include "devpanel/Widgets/SliderWidget.h"
#include "devpanel/Widgets/SwitchWidget.h"
#include "game/Adverts/NoAdsAdRewardSystem.h"
#include "game/Birth/BirthOfPetObjectives.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Economy/CurrencyManager.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Wishes/WishesManager.h"

namespace Purrwick::DevMenu {

/// The page for the player's progress: hearts, tickets, deliveries, wishes and the kitten's story.
class DevMenuBehaviourGameProgress final : public CustomDevMenuBehaviour {
public:
    void SetWidgets() override;
    void Refresh() override;

    // Filled whenever the panel opens.
    Ref<PetsManager> pets;
    Ref<WishesManager> wishes;
    Ref<DeliveryManager> deliveries;
    Ref<GameController> game;
    Ref<CurrencyManager> currencies;
    Ref<NoAdsAdRewardSystem> noAdsReward;
    Ref<BirthOfPetObjectives> birth;
    // Names the same fields as declared above; a manager that is added there belongs in this list
    // too.
    FIELDS(pets, wishes, deliveries, game, currencies, noAdsReward, birth)

private:
    void AddScoreControls();
    void AddDeliveryControls();
    /// Returns the widgets that belong into a group further down.
    std::vector<Ref<Probeway::DevPanel::Widget>> AddWishControls();
    void AddBirthControls();

    void SetStep(const std::string& text);
    void AddScore();
    void AddTickets();
    /// Shortens the next delivery, or all, to two seconds.
    void Accelerate(bool all);
    // A button's callback takes no arguments, so each mode of Accelerate needs a method of its
    // own.
    void AccelerateNearest() { Accelerate(false); }
    void AccelerateAll() { Accelerate(true); }
    void EndNoAdsReward();
    void ForceWish();
    void AddWishToPool();
    void FillCats();
    // Requires `wishes` to be present; returns null when the index no longer fits.
    Ref<Wish> ChosenWish() const;
    using Objectives = std::vector<Ref<Objective>> BirthOfPetObjectives::*;
    // Takes a pointer to a member, not a vector, so that the tasks are looked up in whichever
    // story object is current.
    void AddObjectivesList(const char* label, Objectives objectives);
    std::vector<std::string> BirthStages() const;
    void StartBirthStage();
    // A null group leaves the list outside any group until one takes it over.
    Ref<Probeway::DevPanel::DropdownWidget> NewWishList(Ref<Probeway::DevPanel::GroupWidget> group);

    Ref<Probeway::DevPanel::DropdownWidget> catsList;
    Ref<Probeway::DevPanel::TumblerWidget> forcedObjectives;
    Ref<Probeway::DevPanel::SliderWidget> timeScale;
    // The indices start at the first entry, so a button works on that one if nothing was selected.
    int progressionStepCount = 0, catIndex = 0, wishIndex = 0, birthIndex = 0;
};

}  // namespace Purrwick::DevMenu
