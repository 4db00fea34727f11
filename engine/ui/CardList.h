#pragma once
#include <functional>
#include <vector>

#include "engine/input/PointerEvent.h"
#include "engine/scene/Entity.h"

namespace engine {

/// A list whose entries come from code: data in, cards out, and a tap says which one. All cards are copies of one, and
/// are used again; a Group beside this puts them in order.
///
///     cards->Show(int(pets.size()), [&](int place, Entity& card) {
///         ShowText(*card.FindChild("title"), pets[place].name);
///     });
///     cards->onTapped.Add(this, &PetsMenu::Choose);
class CardList final : public Component {
public:
    /// As many cards as there are entries; `write` fills each, in order, and may name it, so that scripts find it.
    /// Cards stay in their places, so that nothing jumps.
    void Show(int newCount, const std::function<void(int place, Entity& card)>& write);
    int Count() const { return count; }
    /// Null behind the last one.
    Ref<Entity> At(int place) const { return place >= 0 && place < count ? cards[size_t(place)] : nullptr; }
    /// The place of the card on which that entity lies, or -1.
    int PlaceOf(const Entity& entity) const;

    /// Raised with the place of the card whose face or "button" was tapped.
    Event<int> onTapped;

    // Set in the scene.
    Ref<Entity> card;  // all are copies of it; without one, of the first entity below this
    FIELDS(card)

private:
    friend class ListedCard;
    Ref<Entity> NewCard();
    std::vector<Ref<Entity>> cards;  // those behind `count` wait, switched off
    int count = 0;
};

/// Stands on each card of a list and tells it of taps.
class ListedCard final : public Component, public IPointerClick {
public:
    void OnPointerClick(PointerEvent&) override { Tap(); }
    void Tap();

    Ref<CardList> list;
};

}  // namespace engine
