#pragma once
#include "game/Activities/AnnouncedActivity.h"
#include "game/Catnap/CatnapAppear.h"
#include "game/Catnap/CatnapItems.h"
#include "game/Catnap/CatnapTimer.h"
#include "game/Unlocking/RewardActivityMenu.h"

/// The chair in the yard that calls the creature for a few minutes. Each visit is paid with an advert or a ticket. At
/// its end the player may pay again to keep the creature a little longer.
class CatnapChair final : public AnnouncedActivity {
public:
    bool CanInteract(Ref<Item> item) override { return !item; }
    bool CanApply(Ref<Item> item) override { return !isBusy && RewardActivity::CanApply(item); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<CatnapAppear> _catnapAppear;
    Ref<CatnapTimer> _catnapTimer;
    Ref<CatnapItems> _catnapItems;
    std::string _prolongationActivityName;  // id of the window
    FIELDS(_catnapAppear, _catnapTimer, _catnapItems, _prolongationActivityName)
    void Check(ContentCheck& check) const override;

protected:
    void OnActivate(Ref<Item> item, Ref<IItemHolder> holder) override;
    void SendAnalytics() override {}

private:
    void ActivateCatnap();
    void OnCatSpawned();
    void StartTimer();
    void TimeEnded();
    void CleanSaves();
    void SetPaid(bool paid);
    /// Offers more time, as soon as no other window or scene has the player's attention.
    Routine MenuProlongation();
    void ShowMenu();
    void OnProlongationAdWatched(bool success);
    void StartDeactivate();
    void OnCatDeactivated();
    void ListenToMenu(bool on);
    Ref<RewardActivityMenu> prolongationMenu;
    RoutineHandle waiting;
};
