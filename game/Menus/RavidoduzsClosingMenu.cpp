#include "game/Menus/RavidoduzsClosingMenu.h"

REGISTER(RavidoduzsClosingMenu, Menu)

void RavidoduzsClosingMenu::Initialize() {
    OnClick("buttonClose", &RavidoduzsClosingMenu::GoBack);
    OnClick("Close", &RavidoduzsClosingMenu::GoBack);
}
