#include "game/Archive/ArchiveCard.h"

#include <cmath>

REGISTER(ArchiveCard)
REGISTER(PetMenuUiCardCell)

void ArchiveCard::OnStart() {
    dnd->onBeginDrag.Add(this, &ArchiveCard::BeginDrag);
    dnd->onDrop.Add(this, &ArchiveCard::Drop);
    dnd->onClick.Add(this, &ArchiveCard::Click);
}

void ArchiveCard::OnDestroyed() {
    if (_pet) _pet->OnPetStatusChanged.RemoveAll(this, &ArchiveCard::SetStateByStatus);
}

void ArchiveCard::Setup(const Ref<::Pet>& pet) {
    RemovePet();
    _pet = pet;
    pet->OnPetStatusChanged.Add(this, &ArchiveCard::SetStateByStatus);
    image->picture = pet->icon;
    _petNameText->text = pet->LocalizedName();
    GetEntity().name = pet->SkinID();
    GetEntity().SetActive(true);
    SetStateByStatus();
}

void ArchiveCard::RemovePet() {
    if (_pet) _pet->OnPetStatusChanged.RemoveAll(this, &ArchiveCard::SetStateByStatus);
    _pet = nullptr;
    GetEntity().SetActive(false);
}

void ArchiveCard::SetStateByStatus() {
    Ref<DefaultPetStatus> ordinary;
    const bool mayLeave = _pet->TryGetStatus(ordinary) || !_pet->Status();
    statusObject->SetActive(!mayLeave);
    statusText->text = mayLeave ? "" : _pet->Status()->GetInfo();
    dnd->SetEnabled(mayLeave);
}

void ArchiveCard::PlaceBack() { Get<Element>()->position = Vec2(0); }

void ArchiveCard::BeginDrag() {
    _passEvents->SetEnabled(false);  // from now on the finger moves the card, not the row
    onBeginDrag(this);
}

void ArchiveCard::Drop() {
    _passEvents->SetEnabled(true);
    onDrop(this);
}

void PetMenuUiCardCell::OnLateFrame() {
    if (_lightImage->GetEntity().ActiveSelf())
        _lightImage->borderColor.a = 0.65f + 0.35f * float(std::sin(Time::RealNow() * 5));
}
