#include "game/Menus/ClosedDoorMenu.h"

#include "engine/ui/Label.h"
#include "game/Views/UIManager.h"

REGISTER(ClosedDoorMenu, Menu)

void ClosedDoorMenu::Initialize() {
    OnClick("buttonClose", &ClosedDoorMenu::Close);
    OnClick("Close", &ClosedDoorMenu::Close);
}

void ClosedDoorMenu::SetDescription(const std::string& headerText, const std::string& message1, const std::string& message2, int score,
                                    const std::string& lockedUiAnalyticsKey) {
    if (const Ref<Label> header = Part<Label>("header")) header->text = headerText;
    if (const Ref<Label> lblDescr = Part<Label>("lblDescr"))
        lblDescr->text = message2.empty() ? message1 : message1 + "\n" + std::to_string(score) + "\n" + message2;
    uiPlace = lockedUiAnalyticsKey;
}

void ClosedDoorMenu::Show() {
    uiSoundWindowComponent.WindowOpenSoundPlay();
    Menu::Show();
}

void ClosedDoorMenu::Hide() {
    uiSoundWindowComponent.WindowCloseSoundPlay();
    Menu::Hide();
}

void ClosedDoorMenu::Close() { UIManager::Instance()->Hide(Ref<View>(this)); }
