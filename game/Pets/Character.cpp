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

// While the game quits no wish is withdrawn and nobody is told.
void Character::OnDisabled() {
    if (!Application::Quitting()) UnregisterCharacter();
}

void Character::OnDestroyed() {
    destroying = true;
    if (!Application::Quitting()) UnregisterCharacter();
}
