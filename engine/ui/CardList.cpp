#include "engine/ui/CardList.h"

#include "engine/ui/Button.h"

namespace engine {

void CardList::Show(int newCount, const std::function<void(int, Entity&)>& write) {
    while (int(cards.size()) < newCount) {
        const Ref<Entity> made = NewCard();
        if (!made) return Log::Error(this, "[Interface] a list without a card to copy, it stays empty");
        cards.push_back(made);
    }
    count = newCount;
    for (int i = 0; i < int(cards.size()); ++i) {
        const Ref<Entity> shown = cards[size_t(i)];
        if (!shown) continue;
        if (i < count) write(i, *shown);
        shown->SetActive(i < count);
    }
}

int CardList::PlaceOf(const Entity& entity) const {
    for (int i = 0; i < count; ++i)
        if (cards[size_t(i)] && (cards[size_t(i)].Get() == &entity || entity.IsBelow(*cards[size_t(i)]))) return i;
    return -1;
}

Ref<Entity> CardList::NewCard() {
    if (!card && !GetEntity().Children().empty()) card = GetEntity().Children().front();
    if (!card) return nullptr;
    if (!card->IsTemplate()) card->SetActive(false);
    const Ref<Entity> made = Clone(card, &GetEntity());
    const Ref<ListedCard> listed = made->Add<ListedCard>();
    listed->list = this;
    if (const Ref<Entity> button = made->FindChild("button"))
        if (const Ref<Button> face = button->Get<Button>()) face->onClick.Add(listed, &ListedCard::Tap);
    return made;
}

void ListedCard::Tap() {
    if (const int place = list ? list->PlaceOf(GetEntity()) : -1; place >= 0) list->onTapped.Raise(place);
}

REGISTER(CardList)
REGISTER(ListedCard)

}  // namespace engine
