/*
 * Shows the pets of one place as a row of cells and passes on what the player does with their
 * cards. The cells are kept in `_cardCells`, whose order is also the order on the screen, and a
 * cell is free when its card has no pet. Adding or removing a card ends with sorting the row and
 * working out again whether its cards may be dragged. Clear empties the cells but keeps them, so
 * later cards reuse them before new ones are cloned.
 */
#include "game/Archive/PlaceUI.h"

#include "game/Look/Theme.h"
#include "game/Pets/PetsManager.h"

REGISTER(PlaceUI)

// ---- cells ----

PlaceUI::Cell PlaceUI::CreateNewCell() {
    const Cell cell = CloneOf(_cardCellTemplate, _cardParentTransform);
    ArchiveCard& card = *cell->_archiveCard;
    card.onBeginDrag.Add(this, &PlaceUI::BeginDrag);
    card.onDrop.Add(this, &PlaceUI::Drop);
    card.onClick.Add(this, &PlaceUI::Click);
    card.dnd->onBreakDragAction.Add(this, &PlaceUI::OnBreakDragAction);
    card.dnd->dragStartOnHold = isDragOnHold;
    card._passEvents->passEventsTo = passEventsTo;
    // The clone starts without a pet, which is what marks it as free for GetFreeCell.
    card.RemovePet();
    cell->GetEntity().SetActive(true);
    _cardCells.push_back(cell);
    return cell;
}

PlaceUI::Cell PlaceUI::GetFreeCell() {
    const Cell* free = FindFirst(_cardCells, [](const Cell& cell) { return !cell->_archiveCard->Pet(); });
    return free ? *free : CreateNewCell();
}

void PlaceUI::Clear() {
    for (const Cell& cell : _cardCells) cell->_archiveCard->RemovePet();
    // Only a row that shows empty cells is topped up: with a capacity of 4 and 2 cells from
    // before, two more are created.
    const PetsArchive::Place* place = PetsArchive::Instance()->GetPlace(_placeId);
    while (showsEmptyCells && place && int(_cardCells.size()) < place->capacity) CreateNewCell();
    SortCards();
}

void PlaceUI::SortCards() {
    // The partition has to be stable so that the pets keep their order: A, empty, B becomes A, B,
    // empty.
    std::stable_partition(_cardCells.begin(), _cardCells.end(),
                          [](const Cell& cell) { return bool(cell->_archiveCard->Pet()); });
    for (size_t i = 0; i < _cardCells.size(); ++i) {
        PetMenuUiCardCell& cell = *_cardCells[i];
        const bool isFilled = bool(cell._archiveCard->Pet());
        cell.GetEntity().SetSiblingIndex(int(i));
        cell.GetEntity().SetActive(isFilled || showsEmptyCells);
        isFilled ? cell.SetActiveVisual() : cell.SetDeactiveVisual();
    }
    if (_emptyPlaceMessage) _emptyPlaceMessage->SetActive(Pets().empty());
}

void PlaceUI::PrepareCell(const Ref<Pet>& pet) {
    const Cell* own = FindFirst(_cardCells, [&](const Cell& cell) { return cell->_archiveCard->Pet() == pet; });
    // A pet from another row gets a highlight only if it would fit. The highlight lasts until the
    // next SortCards, which sets the visual of each cell again.
    if (!own && !HasRoom()) return;
    const Cell cell = own ? *own : GetFreeCell();
    cell->GetEntity().SetActive(true);
    cell->SetPreparedVisual();
}

// ---- cards ----

void PlaceUI::AddCard(const Ref<Pet>& pet) {
    if (!pet) return;
    // The capacity isn't checked here; TryAddCard does that first.
    ArchiveCard& card = *GetFreeCell()->_archiveCard;
    card.Setup(pet);
    card.SetMarkerStatus(!PetsArchive::Instance()->GetPetSeenStatus(pet));
    SortCards();
    UpdateDraggableStatus();
}

bool PlaceUI::HasRoom() const { return int(Pets().size()) < PetsArchive::Instance()->GetPlaceCapacity(_placeId); }

bool PlaceUI::TryAddCard(const Ref<Pet>& pet) {
    if (!HasRoom()) return false;
    AddCard(pet);
    return true;
}

void PlaceUI::RemoveCard(const Ref<Pet>& pet) {
    for (const Cell& cell : _cardCells)
        if (cell->_archiveCard->Pet() == pet) cell->_archiveCard->RemovePet();
    SortCards();
    UpdateDraggableStatus();
}

std::vector<Ref<Pet>> PlaceUI::Pets() const {
    std::vector<Ref<Pet>> pets;
    for (const Cell& cell : _cardCells)
        if (const Ref<Pet> pet = cell->_archiveCard->Pet()) pets.push_back(pet);
    return pets;
}

std::vector<std::string> PlaceUI::Ids() const {
    std::vector<std::string> ids;
    for (const Ref<Pet>& pet : Pets()) ids.push_back(pet->Id());
    return ids;
}

bool PlaceUI::IsPetInPlace(const Ref<Pet>& pet) const { return Contains(Pets(), pet); }

void PlaceUI::UpdateDraggableStatus() {
    const bool canDrag = CanDrag();
    for (const Cell& cell : _cardCells) cell->_archiveCard->dnd->canBeDragged = canDrag;
}

void PlaceUI::SetGlowing(bool isGlowing) {
    // A value in `restColor` is the sign that the row glows. Without this check a second call with
    // true would store the glow colour as the normal one, and a second call with false would read
    // an empty optional.
    if (isGlowing == restColor.has_value()) return;
    const Theme& theme = Theme::Get();
    if (isGlowing)
        restColor = std::exchange(ground->color, theme.Find("sel_low"));
    else
        ground->color = *std::exchange(restColor, std::nullopt);
    ground->border = isGlowing ? 5.0f : 0.0f;
    ground->borderColor = theme.Kind(ButtonKind::Go).bottom;
}

void PlaceUI::SetDragOnHold(bool isOnHold) {
    isDragOnHold = isOnHold;
    for (const Cell& cell : _cardCells) cell->_archiveCard->dnd->dragStartOnHold = isOnHold;
}

void PlaceUI::OnBreakDragAction() {
    if (!_bubblePanelController) return;
    _bubblePanelController->SetMessageKey(_bubbleLocKey);
    _bubblePanelController->ShowBubble(GetEntity().Position());
}
