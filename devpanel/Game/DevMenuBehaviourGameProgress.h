#pragma once
#include "devpanel/Game/CustomDevMenuBehaviour.h"
#include "devpanel/Widgets/DropdownWidget.h"
#include "devpanel/Widgets/GroupWidget.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Wishes/WishesManager.h"

namespace Purrwick::DevMenu {

/// The player's progress: hearts, tickets, deliveries, wishes, the kitten's story.
class DevMenuBehaviourGameProgress final : public CustomDevMenuBehaviour {
public:
    void SetWidgets() override;

    // Filled whenever the panel opens.
    Ref<PetsManager> pets;
    Ref<WishesManager> wishes;
    Ref<DeliveryManager> deliveries;
    Ref<GameController> game;
    FIELDS(pets, wishes, deliveries, game)

private:
    void AddScoreControls();
    void AddDeliveryControls();
    void AddWishControls();
    void AddBirthControls();

    void SetStep(const std::string& text);
    void AddScore();
    void AddTickets();
    /// To two seconds.
    void Accelerate(bool all);
    void AccelerateNearest() { Accelerate(false); }
    void AccelerateAll() { Accelerate(true); }
    void ForceWish();
    void AddWishToPool();
    void FillCats();
    Ref<Wish> ChosenWish() const;
    Ref<Probeway::DevPanel::DropdownWidget> NewWishList(Ref<Probeway::DevPanel::GroupWidget> group);

    Ref<Probeway::DevPanel::DropdownWidget> catsList;
    int progressionStepCount = 0, catIndex = 0, wishIndex = 0;
};

}  // namespace Purrwick::DevMenu
