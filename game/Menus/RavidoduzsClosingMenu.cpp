#include "game/Menus/RavidoduzsClosingMenu.h"

#include "game/Menus/CrossPromoMenus.h"
#include "game/Views/UIManager.h"

REGISTER(RavidoduzsClosingMenu, Menu)

void RavidoduzsClosingMenu::Initialize() {
    OnClick("buttonClose", &RavidoduzsClosingMenu::GoBack);
    OnClick("Close", &RavidoduzsClosingMenu::GoBack);
    OnClick("buttonRavidoduzs", &RavidoduzsClosingMenu::ButtonRavidoduzs);
}

void RavidoduzsClosingMenu::ButtonRavidoduzs() {
    GoBack();
    UIManager::Instance()->Show<Game::Scripts::Menus::CrossPromoScroll::CrossPromoScrollMenu>();
}
