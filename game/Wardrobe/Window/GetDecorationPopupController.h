#pragma once
#include "game/Economy/Progression.h"
#include "game/Tables/WardrobeItemsDatabase.h"
#include "game/Views/UIManager.h"

/// Offers the player one thing to wear: at the start of a game, and to whoever was away for a while. A present that was
/// won on the road and never opened comes first, and waits in the HUD.
class GetDecorationPopupController final : public Component {
public:
    void OpenWindow();
    METHODS(OpenWindow)

    void OnStart() override;
    void OnPause(bool paused) override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Entity> _openGetDecorationPopupButton;
    int _appOpenTimerMinCheck = 600;  // seconds away after which it comes again
    FIELDS(_openGetDecorationPopupButton, _appOpenTimerMinCheck)
    void Check(ContentCheck& check) const override {
        check.Needs(_openGetDecorationPopupButton, "_openGetDecorationPopupButton");
    }

private:
    Routine Begin();
    /// A present first, else something for an advert, or nothing.
    void ChooseAnew();
    void SetInventoryButtonStatus(bool isPresent);
    void RefreshButton();
    void OnItemOpened(std::string wardrobeItemId);

    std::shared_ptr<Progression> progression;
    const WardrobeItem* currentWardrobeItem = nullptr;
    std::optional<DateTime> leftAt;
    bool hasPresent = false;
};
