#include "game/Pets/PetAnimationProvider.h"

REGISTER(PetAnimationProvider, Interactable)

void PetAnimationProvider::OnCreated() {
    const Ref<Item> item = Get<Item>();
    if (!item) return;
    item->onRelease.Add(this, &PetAnimationProvider::EndPairing);
    item->onRemove.Add(this, &PetAnimationProvider::EndPairing);
}

IAnimationPairBehaviour* PetAnimationProvider::Partner() const {
    const Ref<PetAI> mind = Get<PetAI>();
    const Ref<PetBehaviour> present = mind ? mind->CurrentBehaviour() : nullptr;
    return present && present->running ? dynamic_cast<IAnimationPairBehaviour*>(present.Get()) : nullptr;
}

void PetAnimationProvider::Pair(Ref<PlayAnimationAbility> newPlayer, PlayAnimationAbility::PairSettings& settings) {
    IAnimationPairBehaviour* partner = Partner();
    if (!partner) return Log::Error(this, "CurrentBehaviour is not IAnimationPairBehaviour");
    player = newPlayer;
    settings = partner->GetPairSettings();
}

void PetAnimationProvider::GetAnimation(PlayAnimationAbility::AnimationInfo& info) {
    IAnimationPairBehaviour* partner = Partner();
    if (!partner) return Log::Error(this, "CurrentBehaviour is not IAnimationPairBehaviour");
    info = partner->GetHandsAnimation();
    partner->PlayInteractionAnimation();
}

void PetAnimationProvider::Interact() {
    IAnimationPairBehaviour* partner = Partner();
    if (!partner) return;
    partner->StopPlayingInteractionAnumation();
    partner->ApplyInteraction();
    if (partner->ForceDisconnectAfterInteraction()) EndPairing();
}

void PetAnimationProvider::Disconnect() {
    player = nullptr;
    if (IAnimationPairBehaviour* partner = Partner()) partner->StopPlayingInteractionAnumation();
}

void PetAnimationProvider::EndPairing() {
    if (const Ref<PlayAnimationAbility> paws = std::exchange(player, nullptr)) paws->Disconnect(false);
}
