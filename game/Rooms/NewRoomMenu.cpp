#include "game/Rooms/NewRoomMenu.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

REGISTER(NewRoomMenu, Menu)

void NewRoomMenu::Initialize() {
    OnClick("buttonClose", &NewRoomMenu::Close);
    OnClick("Close", &NewRoomMenu::Close);
}

void NewRoomMenu::SetReward(const KeyReward& kr) {
    if (const Ref<Image> icon = Part<Image>("icon")) icon->picture = kr.image;
    if (const Ref<Label> name = Part<Label>("roomName")) name->text = Translations::Get(kr.roomKey);
}

void NewRoomMenu::Close() { GoBack(); }
