#include "game/Deliveries/PetStage.h"

#include "game/Tables/AssetsReferences.h"

REGISTER(PetStage)

void PetStage::Show(const PetReward& reward, bool withBox) {
    const PetInfo* info = reward.Info();
    const bool isSold = info && info->IsIap;
    if (box) box->SetActive(withBox && !isSold);
    if (superBox) superBox->SetActive(withBox && isSold);
    const auto dress = [this](Ref<Pet> original) {
        const Ref<ModelRenderer> body = original ? original->Body() : nullptr;
        if (!body) return;
        pet->SetModel(body->model, body->variant);
        pet->SetCoat(body->coat);
    };
    Assets::Settings<AssetsReferences>()->Load<Pet>(reward.SkinId(), {this, dress});
    OnEnabled();
}

void PetStage::OnEnabled() {
    isResting = false;
    if (const Ref<Animator> moves = pet->Get<Animator>()) moves->PlayClip(joy, 0);
}

void PetStage::OnFrame() {
    const Ref<Animator> moves = pet->Get<Animator>();
    if (isResting || !moves || !moves->IsAtEnd()) return;
    isResting = true;
    moves->PlayClip(rest);
}
