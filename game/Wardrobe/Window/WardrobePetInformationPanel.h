#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/Look/Panel.h"
#include "game/Pets/Pet.h"

class SetPetNameMenu;

/// Shows the name and the affection of the pet in front, and a button to rename it.
class WardrobePetInformationPanel final : public Component {
public:
    void SetShown(bool isShown);
    void SetUiCharacter(const Ref<Pet>& pet);
    /// `isNew`: shows a star.
    void StartChangePetAnimation(const Ref<Pet>& pet, bool isNew);
    void EndChangePetAnimation();
    void ReLocalize();
    void OnOpenChangeNamePopup();

    void OnStart() override;
    void OnEnabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Entity> currentObject;  // everything except the star
    Ref<Label> petName;
    Ref<Button> changeSkinButton;
    Ref<Panel> loveProgressBar;
    Ref<Entity> starImage;  // shown for a pet that is in front for the first time
    bool isHideOnChangeAnimation = false;
    FIELDS(currentObject, petName, changeSkinButton, loveProgressBar, starImage, isHideOnChangeAnimation)

private:
    void OnNameChanged();
    void ShowAffection();

    Ref<SetPetNameMenu> setNameMenu;
    Ref<Pet> pet;
};
