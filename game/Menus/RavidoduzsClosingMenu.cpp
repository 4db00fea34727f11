#include "game/Menus/RavidoduzsClosingMenu.h"

REGISTER(RavidoduzsClosingMenu, Menu)

void RavidoduzsClosingMenu::Initialize() {
    OnClick("buttonClose", &RavidoduzsClosingMenu::GoBack);
    OnClick("Close", &RavidoduzsClosingMenu::GoBack);
}

void RavidoduzsClosingMenu::Show() {
    uiSoundWindowComponent.WindowOpenSoundPlay();
    Menu::Show();
}

void RavidoduzsClosingMenu::Hide() {
    uiSoundWindowComponent.WindowCloseSoundPlay();
    Menu::Hide();
}
