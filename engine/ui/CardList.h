#pragma once
#include <functional>
#include <vector>

#include "engine/input/PointerEvent.h"
#include "engine/scene/Entity.h"

namespace engine {

/// A list whose entries come from code. It shows one card for each entry and tells which card was tapped. All cards are
/// copies of one card and are used again. A Group on the same entity arranges them.
///
///     cards->Show(int(pets.size()), [&](int place, Entity& card) {
///         ShowText(*card.FindChild("title"), pets[place].name);
///     });
///     cards->onTapped.Add(this, &PetsMenu::Choose);
class CardList final : public Component {
public:
    /// Shows `newCount` cards and calls `write` to fill each of them, in order. `write` may also name the card, so that
    /// scripts find it. Cards that are shown already keep their places, so that nothing jumps.
    void Show(int newCount, const std::function<void(int place, Entity& card)>& write);
    int Count() const { return count; }
    /// The card at that place; null when there are fewer.
    Ref<Entity> At(int place) const { return place >= 0 && place < count ? cards[size_t(place)] : nullptr; }
    /// The place of the card on which that entity lies, or -1.
    int PlaceOf(const Entity& entity) const;

    /// Raised with the place of the card whose face or "button" was tapped.
    Event<int> onTapped;

    // Set in the scene.
    Ref<Entity> card;  // the card to copy; by default the first entity below this one
    FIELDS(card)

private:
    friend class ListedCard;
    Ref<Entity> NewCard();
    std::vector<Ref<Entity>> cards;  // cards from `count` on are switched off and kept for later
    int count = 0;
};

/// Is added to each card of a list and tells the list of taps on it.
class ListedCard final : public Component, public IPointerClick {
public:
    void OnPointerClick(PointerEvent&) override { Tap(); }
    void Tap();

    Ref<CardList> list;
};

}  // namespace engine
