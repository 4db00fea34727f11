#pragma once
#include "game/Views/Menu.h"

/// Tells that the park is open, and where the way leads.
class RavidoduzsEventMenu final : public Menu {
public:
    void GoToPark() { GoBack(); }
    METHODS(GoToPark)

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
};

/// A link to the park opens that window a moment later, also when it has started the game.
class DeeplinkRavidoduzs final : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

private:
    void OnDeeplink(const std::string& link);
    void ShowMenu();
};
