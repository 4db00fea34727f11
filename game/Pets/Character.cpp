#include "game/Pets/Character.h"

REGISTER(Character)
REGISTER(CharactersManager)

void Character::OnStart() {
    if (const Ref<IWardrobePetVisual> clothes = WardrobePetVisual()) clothes->SetPet(this);
}

void Character::OnEnabled() {
    if (IWishRoster::instance) IWishRoster::instance->RegisterCharacter(this);
    CharactersManager::Instance()->Add(this);
}

void Character::UnregisterCharacter() {
    if (IWishRoster::instance) IWishRoster::instance->UnregisterCharacter(this);
    if (const Ref<CharactersManager> all = CharactersManager::Instance()) all->Remove(this);
}

// Quitting the game disables everything, too, but then the character is not leaving: its wish is not withdrawn.
void Character::OnDisabled() {
    if (!Application::Quitting()) UnregisterCharacter();
}

void Character::OnDestroyed() {
    destroying = true;
    if (!Application::Quitting()) UnregisterCharacter();
}
