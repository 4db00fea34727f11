#include "game/UniquePets/UniquePetTapSound.h"

#include "game/Sound/UniquePetsAudio.h"

REGISTER(UniquePetTapSound)

void UniquePetTapSound::OnStart() {
    if (const Ref<Item> item = Get<Item>()) item->onTake.Add(this, &UniquePetTapSound::OnTake);
}

void UniquePetTapSound::OnTake() {
    if (const Ref<Pet> pet = Get<Pet>()) UniquePetsAudio::Instance()->PlayPetTap(pet->SkinID());
}
