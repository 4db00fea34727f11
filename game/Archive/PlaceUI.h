#pragma once
#include "game/Archive/ArchiveCard.h"
#include "game/Archive/PetsArchive.h"
#include "game/Hud/BlockedMessageBubblePanelController.h"

/// The row for one place: the cards of its pets, then its empty cells.
class PlaceUI final : public Component {
public:
    void Clear();
    void AddCard(const Ref<Pet>& pet);
    bool HasRoom() const;
    /// False when the place is full.
    bool TryAddCard(const Ref<Pet>& pet);
    void RemoveCard(const Ref<Pet>& pet);
    bool IsPetInPlace(const Ref<Pet>& pet) const;
    /// The pets in the row, in order.
    std::vector<Ref<Pet>> Pets() const;
    std::vector<std::string> Ids() const;
    /// Closes gaps between the cards.
    void SortCards();
    /// Highlights the cell from which the dragged pet comes, or in which it would land.
    void PrepareCell(const Ref<Pet>& pet);

    /// Whether there are enough pets in the row that one may leave.
    bool CanDrag() const { return int(Pets().size()) >= _minimalNeededCardsCount; }
    void UpdateDraggableStatus();
    /// Lets the row glow while the dragged card can be dropped here.
    void SetGlowing(bool isGlowing);
    /// True: a card can only be dragged after it was held for a moment, because a swipe scrolls the list.
    void SetDragOnHold(bool isOnHold);
    /// Shows why a card may not leave.
    void OnBreakDragAction();

    Event<Ref<ArchiveCard>> onBeginDrag, onDrop, onClick;  // raised for any card of the row

    // Set in the scene.
    PetsArchive::PlaceID _placeId = PetsArchive::PlaceID::House;
    Ref<PetMenuUiCardCell> _cardCellTemplate;
    Ref<Entity> _cardParentTransform;
    Ref<Image> ground;  // background of the row
    int _minimalNeededCardsCount = 1;
    bool showsEmptyCells = false;    // shows an empty cell for each free place
    Ref<Entity> _emptyPlaceMessage;  // may be absent
    Ref<BlockedMessageBubblePanelController> _bubblePanelController;
    std::string _bubbleLocKey;
    std::vector<Ref<Entity>> passEventsTo;  // these also get the touches on the cards
    FIELDS(_placeId, _cardCellTemplate, _cardParentTransform, ground, _minimalNeededCardsCount, showsEmptyCells,
           _emptyPlaceMessage, _bubblePanelController, _bubbleLocKey, passEventsTo)

private:
    using Cell = Ref<PetMenuUiCardCell>;
    Cell CreateNewCell();
    Cell GetFreeCell();
    void BeginDrag(Ref<ArchiveCard> card) { onBeginDrag(card); }
    void Drop(Ref<ArchiveCard> card) { onDrop(card); }
    void Click(Ref<ArchiveCard> card) { onClick(card); }

    std::vector<Cell> _cardCells;    // in the order on the screen
    std::optional<Color> restColor;  // normal colour of `ground`; set while the row glows
    bool isDragOnHold = false;
};
