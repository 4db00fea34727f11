#pragma once
#include "game/Archive/PlaceUI.h"
#include "game/Views/Menu.h"
#include "general/SerializableDictionary.h"

/// The window in which the player decides which pets live in the house and which are on holiday. The player drags
/// portraits from one row to the other or taps them. The pets move only when the player closes the window with its
/// button.
class PetsArchiveMenu final : public Menu {
public:
    void Open();
    /// Called by that button: moves the pets and closes the window.
    void Apply();
    METHODS(Open, Apply)
    /// Whether a portrait lies in another row than before.
    bool HasChanges() const { return hasChanges; }

    void Initialize() override;
    void Hide(Turn turn) override;
    void OnFrame() override;

    // Set in the scene.
    Ref<PlaceUI> house, archive;
    Ref<DropArea> houseArea, archiveArea;
    Ref<Label> houseTitle;
    Ref<Button> exitButton, cafe;
    Ref<BlockedMessageBubblePanelController> _bubblePanelController;
    std::string _bubbleLocKey = "Archive/cafe_closed";
    FIELDS(house, archive, houseArea, archiveArea, houseTitle, exitButton, cafe, _bubblePanelController, _bubbleLocKey)

private:
    void ShowWhoLivesWhere();
    void PetCame();
    void OnBeginDragCard(Ref<ArchiveCard> card);
    void OnDropCard(Ref<ArchiveCard> card);
    void OnClickCard(Ref<ArchiveCard> card);
    void DropOnHouse(Ref<DragNDrop> dropped) { DropOn(*house, *archive, dropped); }
    void DropOnArchive(Ref<DragNDrop> dropped) { DropOn(*archive, *house, dropped); }
    void DropOn(PlaceUI& target, PlaceUI& source, const Ref<DragNDrop>& dropped);
    bool Move(const Ref<Pet>& pet, PlaceUI& source, PlaceUI& target);
    void OnButtonCafePanelOpenClick();
    void CheckChangesStatus();
    void MovePets() const;

    std::vector<std::string> petsInHouse, petsInArchive;  // the rows when the window was opened
    Ref<ArchiveCard> dragged;
    bool isOnItsWay = false;  // the dragged card has left its cell
    bool hasChanges = false;
};

/// Shows "!" on the HUD's button while there are pets that the player has not seen in this window.
class PetsArchiveMainMenuButtonMarkerControl final : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

private:
    void UpdateMarker();
};

/// Tells the player that a pet had to leave for a new one. Opens a little later, so that the player sees the new pet
/// first.
class LocationFullMenu final : public SoundingMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;
    void SetPetsArchivePlaceIDStatus(PetsArchive::PlaceID place);

    // Set in the scene.
    Module::General::SerializableDictionary<PetsArchive::PlaceID, std::string> _headerKeys;  // terms
    float secondsLater = 7;  // of game time: the newcomer has come out of its box and said hello
    FIELDS(_headerKeys, secondsLater)

private:
    void PlaceIsFull(PetsArchive::PlaceID place);
    static Routine TellAtHome(Ref<LocationFullMenu> menu, PetsArchive::PlaceID place);
    void OnOkButtonClick();
    PetsArchive::PlaceID _settedPlaceId = PetsArchive::PlaceID::House;
    std::vector<std::string> leavers;  // ids
    RoutineHandle waiting;
};
