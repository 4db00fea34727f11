#pragma once
#include "game/Archive/PlaceUI.h"
#include "game/Views/Menu.h"
#include "general/SerializableDictionary.h"

/// The pets' house: who lives at home, and who is on holiday. The player drags portraits from row to row, or taps them;
/// pets move only when the window is left by its button.
class PetsArchiveMenu final : public Menu {
public:
    void Open();
    /// The button that leaves: what was changed counts from now on.
    void Apply();
    METHODS(Open, Apply)
    /// Somebody lies in another place than before.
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

    std::vector<std::string> petsInHouse, petsInArchive;  // as it was when the window opened
    Ref<ArchiveCard> dragged;
    bool isOnItsWay = false;  // it has left its cell
    bool hasChanges = false;
};

/// Stands on the HUD's button: "!" while there are faces that the player has not seen in the pets' house.
class PetsArchiveMainMenuButtonMarkerControl final : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

private:
    void UpdateMarker();
};

/// Somebody had to leave for a new pet. Comes a little later, so that the new one is seen first.
class LocationFullMenu final : public SoundingMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;
    void SetPetsArchivePlaceIDStatus(PetsArchive::PlaceID place);

    // Set in the scene.
    Module::General::SerializableDictionary<PetsArchive::PlaceID, std::string> _headerKeys;  // terms
    float secondsLater = 3;                                                                  // of the game's clock
    FIELDS(_headerKeys, secondsLater)

private:
    void PlaceIsFull(PetsArchive::PlaceID place);
    static Routine TellAtHome(Ref<LocationFullMenu> menu, PetsArchive::PlaceID place);
    void OnOkButtonClick();
    PetsArchive::PlaceID _settedPlaceId = PetsArchive::PlaceID::House;
    RoutineHandle waiting;
};
