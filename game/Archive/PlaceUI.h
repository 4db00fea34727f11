#pragma once
#include "game/Archive/ArchiveCard.h"
#include "game/Archive/PetsArchive.h"
#include "game/Hud/BlockedMessageBubblePanelController.h"

/// The row of one place: its pets as cards, the empty cells behind them.
class PlaceUI final : public Component {
public:
    void Clear();
    void AddCard(const Ref<Pet>& pet);
    bool HasRoom() const;
    /// False when the place is full.
    bool TryAddCard(const Ref<Pet>& pet);
    void RemoveCard(const Ref<Pet>& pet);
    bool IsPetInPlace(const Ref<Pet>& pet) const;
    /// Pets that lie in the row, in its order.
    std::vector<Ref<Pet>> Pets() const;
    std::vector<std::string> Ids() const;
    /// Closes gaps.
    void SortCards();
    /// Lights the cell in which a dragged pet lies, or would lie.
    void PrepareCell(const Ref<Pet>& pet);

    /// Enough pets lie here that one may go.
    bool CanDrag() const { return int(Pets().size()) >= _minimalNeededCardsCount; }
    void UpdateDraggableStatus();
    /// It glows while it would take what is dragged.
    void SetGlowing(bool isGlowing);
    /// A list that scrolls lends its cards only to a finger that holds them still for a moment.
    void SetDragOnHold(bool isOnHold);
    /// Says why a card may not leave.
    void OnBreakDragAction();

    Event<Ref<ArchiveCard>> onBeginDrag, onDrop, onClick;  // of any card

    // Set in the scene.
    PetsArchive::PlaceID _placeId = PetsArchive::PlaceID::House;
    Ref<PetMenuUiCardCell> _cardCellTemplate;
    Ref<Entity> _cardParentTransform;
    Ref<Image> ground;  // below the cells
    int _minimalNeededCardsCount = 1;
    bool showsEmptyCells = false;    // as many as the place has
    Ref<Entity> _emptyPlaceMessage;  // may be absent
    Ref<BlockedMessageBubblePanelController> _bubblePanelController;
    std::string _bubbleLocKey;
    std::vector<Ref<Entity>> passEventsTo;  // hear what fingers do on the cards
    FIELDS(_placeId, _cardCellTemplate, _cardParentTransform, ground, _minimalNeededCardsCount, showsEmptyCells,
           _emptyPlaceMessage, _bubblePanelController, _bubbleLocKey, passEventsTo)

private:
    using Cell = Ref<PetMenuUiCardCell>;
    Cell CreateNewCell();
    Cell GetFreeCell();
    void BeginDrag(Ref<ArchiveCard> card) { onBeginDrag(card); }
    void Drop(Ref<ArchiveCard> card) { onDrop(card); }
    void Click(Ref<ArchiveCard> card) { onClick(card); }

    std::vector<Cell> _cardCells;    // in the order in which they are seen
    std::optional<Color> restColor;  // of the ground, while it glows
    bool isDragOnHold = false;
};
