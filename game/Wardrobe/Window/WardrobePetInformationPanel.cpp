#include "game/Wardrobe/Window/WardrobePetInformationPanel.h"

#include "game/Menus/SetPetNameMenu.h"
#include "game/Views/UIManager.h"

REGISTER(WardrobePetInformationPanel)

void WardrobePetInformationPanel::OnStart() {
    changeSkinButton->onClick.Add(this, &WardrobePetInformationPanel::OnOpenChangeNamePopup);
}

void WardrobePetInformationPanel::OnEnabled() { ShowAffection(); }

void WardrobePetInformationPanel::OnDestroyed() {
    if (setNameMenu) setNameMenu->onNameChanged.RemoveAll(this, &WardrobePetInformationPanel::OnNameChanged);
}

void WardrobePetInformationPanel::SetShown(bool isShown) {
    currentObject->SetActive(isShown);
    loveProgressBar->GetEntity().SetActive(isShown);
    starImage->SetActive(false);
}

void WardrobePetInformationPanel::SetUiCharacter(const Ref<Pet>& newPet) {
    if (!newPet) return;
    pet = newPet;
    ReLocalize();
    ShowAffection();
    starImage->SetActive(false);  // the star belonged to the last pet
    EndChangePetAnimation();
}

void WardrobePetInformationPanel::ShowAffection() {
    if (pet) loveProgressBar->value = pet->affection;
}

void WardrobePetInformationPanel::StartChangePetAnimation(const Ref<Pet>& newPet, bool isNew) {
    SetUiCharacter(newPet);
    if (isHideOnChangeAnimation) currentObject->SetActive(false);
    starImage->SetActive(isNew);
}

void WardrobePetInformationPanel::EndChangePetAnimation() { currentObject->SetActive(true); }

void WardrobePetInformationPanel::ReLocalize() {
    if (pet) petName->text = pet->LocalizedName();
}

void WardrobePetInformationPanel::OnOpenChangeNamePopup() {
    if (!pet) return;
    if (!setNameMenu) {
        setNameMenu = UIManager::Instance()->GetView<SetPetNameMenu>();
        if (!setNameMenu) return;
        setNameMenu->onNameChanged.Add(this, &WardrobePetInformationPanel::OnNameChanged);
    }
    setNameMenu->Show(pet->LocalizedName(), pet->Id(), "rew_pet_name_wardrobe",
                      SetPetNameMenu::MenuCallSource::PetsMenu);
}

void WardrobePetInformationPanel::OnNameChanged() {
    ReLocalize();
    if (pet) pet->UpdateNameOnScene();
}
