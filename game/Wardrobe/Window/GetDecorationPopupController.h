#pragma once
#include "game/Economy/Progression.h"
#include "game/Tables/WardrobeItemsDatabase.h"
#include "game/Views/UIManager.h"

/// Offers the player one thing to wear, at the start of the game and when the player returns after a while. If there is
/// a present on the hearts road that was reached but not opened, it offers that first and also shows a button for it in
/// the HUD.
class GetDecorationPopupController final : public Component {
public:
    void OpenWindow();
    METHODS(OpenWindow)

    void OnStart() override;
    void OnPause(bool paused) override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Entity> _openGetDecorationPopupButton;
    int _appOpenTimerMinCheck = 600;  // seconds that the player must have been away before the window opens again
    FIELDS(_openGetDecorationPopupButton, _appOpenTimerMinCheck)
    void Check(ContentCheck& check) const override {
        check.Needs(_openGetDecorationPopupButton, "_openGetDecorationPopupButton");
    }

private:
    Routine Begin();
    /// Opens the window when its turn comes, unless it is open or waits already.
    void OpenSoon();
    Routine OpenInTurn();
    /// Chooses a present, else something for an advert, else nothing.
    void ChooseAnew();
    void SetInventoryButtonStatus(bool isPresent);
    void RefreshButton();
    void OnItemOpened(std::string wardrobeItemId);

    std::shared_ptr<Progression> progression;
    const WardrobeItem* currentWardrobeItem = nullptr;
    std::optional<DateTime> leftAt;
    bool hasPresent = false;
    RoutineHandle opening;
};
