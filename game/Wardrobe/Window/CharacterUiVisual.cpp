#include "game/Wardrobe/Window/CharacterUiVisual.h"

#include "game/Common/StringConstants.h"

REGISTER(CharacterUiVisual)
REGISTER(PetCharacterUiVisual, CharacterUiVisual)
REGISTER(RavidoduzCharacterUiVisual, CharacterUiVisual)

void CharacterUiVisual::Check(ContentCheck& check) const {
    check.Needs(characterUiTransform, "characterUiTransform");
    check.Needs(model, "model");
    check.Needs(characterAnimator, "characterAnimator");
}

void CharacterUiVisual::SetCharacterUiAnimateStatus(bool isAnimationPlay) {
    characterAnimator->speed = isAnimationPlay ? 1.0f : 0.0f;  // the clip stands still, so that the pet keeps sitting
    if (isAnimationPlay) return;
    rotationTween.Stop();
    rotationTween = Tween::TurnLocal(characterUiTransform, FromEuler(defaultRotation), 0.5f).OnRealTime();
}

void PetCharacterUiVisual::SetCharacterVisual(const Ref<Pet>& pet, bool isAnimationPlay) {
    const Ref<IWardrobePetVisual> worn = pet ? pet->WardrobePetVisual() : nullptr;
    const bool isShown = pet && pet->Body() && !(worn && worn->HideInWardrobe());
    model->GetEntity().SetActive(isShown);
    if (!isShown) return;
    const ModelRenderer& body = *pet->Body();
    model->SetModel(body.model, body.variant);
    model->SetCoat(body.coat);
    clothes->SetPet(pet);
    clothes->SetItemsLayer(StringConstants::WARDROBE_CHARACTERS_UI_LAYER);
    SetCharacterUiAnimateStatus(isAnimationPlay);
}

void RavidoduzCharacterUiVisual::SetCharacterVisual(const Ref<IVisualDataProvider>& player, bool isAnimationPlay) {
    model->GetEntity().SetActive(bool(player));
    if (!player) return;
    // The copy gets the colours of the player's character in the park.
    const Ref<WardrobeVisual> worn = player->WardrobeVisual();
    const Ref<OutfitSystem> outfits = worn ? worn->Get<OutfitSystem>() : nullptr;
    if (outfits && outfits->CharacterBody) clothes->outfitSystem->SetSkin(outfits->CharacterBody->coat);
    clothes->SetCharacter(player->CharacterId(), player->CharacterClass());
    clothes->SetItemsLayer(StringConstants::WARDROBE_CHARACTERS_UI_LAYER);
    SetCharacterUiAnimateStatus(isAnimationPlay);
}
