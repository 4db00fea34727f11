#include "game/Deliveries/DeliveryCard.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollArea.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Common/Utils.h"
#include "game/Deliveries/DeliveryMenu.h"
#include "game/Rewards/ISeasonPass.h"
#include "game/Views/UIManager.h"

REGISTER(DeliveryCard)
REGISTER(DeliveryScroll)

// ---- one card ----

void DeliveryCard::OnCreated() {
    const Ref<Button> face = Get<Button>();
    if (face) face->onClick.Add(this, &DeliveryCard::ShowInfo);
    Translations::OnChanged().Add(this, &DeliveryCard::Localize);
}

void DeliveryCard::Localize() {
    updateInterval = 0;
    if (isDelivered) Delivered();
}

void DeliveryCard::SetUp(Ref<Delivery> newDelivery) {
    shown = newDelivery;
    isDelivered = false;
    updateInterval = 0;
    OnFrame();
}

void DeliveryCard::Delivered() {
    isDelivered = true;
    lblTime->text = Translations::Get(getNowKey);
}

void DeliveryCard::OnFrame() {
    if (!shown || isDelivered) return;
    updateInterval -= Time::RealDelta();
    if (updateInterval > 0) return;
    updateInterval = 1;
    if (shown->timeLeftSeconds() >= 0)
        lblTime->text = Utils::GetTimeStr(shown->timeLeftSeconds());
    else
        Delivered();
}

void DeliveryCard::ShowInfo() {
    if (!GameActionsManager::Allowed(&GameActionsManager::showDeliveryMenu)) return;
    if (ISeasonPass::instance && ISeasonPass::instance->IsOpen()) ISeasonPass::instance->Close();
    const Ref<DeliveryMenu> menu = UIManager::Instance()->GetView<DeliveryMenu>();
    if (!menu || !shown) return;
    menu->SetDelivery(shown);
    UIManager::Instance()->Show<DeliveryMenu>();
}

// ---- the row ----

void DeliveryScroll::Check(ContentCheck& check) const {
    check.Needs(row, "row");
    check.Needs(content, "content");
}

void DeliveryScroll::OnFrame() {
    int count = 0;
    // New pets can only be welcomed in the house, so the cards are hidden in the park.
    if (GameActionsManager::Allowed(&GameActionsManager::showDeliveryMenu))
        for (const Entity* card : content->Children()) count += card->ActiveSelf();
    if (count != prevVal) SetupScroll(count);
    if (count <= SEEN_AT_ONCE) return;
    const Ref<ScrollArea> scroll = row->Get<ScrollArea>();
    if (!scroll || !scroll->content) return;
    constexpr float nearEnd = 5;
    const float most = scroll->content->Size().x - row->Size().x, scrolled = scroll->Scrolled().x * most;
    if (upArrow) upArrow->SetActive(scrolled > nearEnd);
    if (downArrow) downArrow->SetActive(scrolled < most - nearEnd);
}

void DeliveryScroll::SetupScroll(int count) {
    prevVal = count;
    const bool scrolls = count > SEEN_AT_ONCE;
    const int seen = std::min(count, SEEN_AT_ONCE);
    row->SetSize({std::max(cardWidth, cardWidth * float(seen) + gap * float(seen - 1)), row->Size().y});
    // Places the cards again, because the row's edge has moved.
    if (const Ref<Element> cards = content->Get<Element>()) cards->Place();
    row->GetEntity().SetActive(count > 0);
    if (const Ref<ScrollArea> scroll = row->Get<ScrollArea>()) {
        if (!scrolls) scroll->ScrollTo({0, 0});
        scroll->SetEnabled(scrolls);
    }
    if (const Ref<Mask> mask = row->Get<Mask>()) mask->SetEnabled(scrolls);
    for (const Ref<Entity>& arrow : {upArrow, downArrow})
        if (arrow) arrow->SetActive(false);
}
