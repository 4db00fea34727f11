#pragma once
// The portraits of pets in the window, and the cells in which they lie.

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Hud/PassEvents.h"
#include "game/Look/Panel.h"
#include "game/Pets/Pet.h"
#include "game/Views/DragNDrop.h"

/// A pet's portrait, which can be dragged and tapped.
class ArchiveCard final : public Component {
public:
    void Setup(const Ref<Pet>& pet);
    void RemovePet();
    Ref<::Pet> Pet() const { return _pet; }
    /// Moves the card back into its cell.
    void PlaceBack();
    void SetMarkerStatus(bool isNew) const { _markerImage->SetActive(isNew); }

    Event<Ref<ArchiveCard>> onBeginDrag, onDrop, onClick;

    void OnStart() override;
    void OnDestroyed() override;

    // Set in the template.
    Ref<DragNDropUI> dnd;
    Ref<PassEvents> _passEvents;  // so that a swipe over the card scrolls the row
    Ref<Panel> image;
    Ref<Label> _petNameText, statusText;
    Ref<Entity> _markerImage, statusObject;  // shown for a new pet; shown for a pet that cannot leave now
    FIELDS(dnd, _passEvents, image, _petNameText, statusText, _markerImage, statusObject)

private:
    /// Locks the card of a pet that expects a kitten or cares for one, because that must stay where it is.
    void SetStateByStatus();
    void BeginDrag();
    void Drop();
    void Click() { onClick(this); }

    Ref<::Pet> _pet;
};

/// The cell for one card in a row.
class PetMenuUiCardCell final : public Component {
public:
    void SetActiveVisual() { Show(false); }
    /// Highlights the cell, because the dragged card comes from it or would land in it.
    void SetPreparedVisual() { Show(true); }
    void SetDeactiveVisual() { Show(false); }

    void OnLateFrame() override;

    // Set in the template.
    Ref<ArchiveCard> _archiveCard;
    Ref<Image> _lightImage;  // a white border that pulses
    FIELDS(_archiveCard, _lightImage)

private:
    void Show(bool isPrepared) { _lightImage->GetEntity().SetActive(isPrepared); }
};
