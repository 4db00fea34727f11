#pragma once
#include "game/Views/Menu.h"

/// A window that tells the player about the park and has a button that leads there.
class RavidoduzsEventMenu final : public Menu {
public:
    void GoToPark() { GoBack(); }
    METHODS(GoToPark)

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
};

/// Opens that window a second after the player has followed a link to the park, also if the link has started the game.
class DeeplinkRavidoduzs final : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

private:
    void OnDeeplink(const std::string& link);
    void ShowMenu();
};
