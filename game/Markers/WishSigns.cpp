#include "game/Markers/WishSigns.h"

#include <algorithm>

#include "game/Markers/HintsManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

namespace {

bool IsForPlayer(const Ref<Wish>& wish) {
    const Ref<WishBehaviour> behaviour = wish ? wish->Behaviour : nullptr;
    if (!behaviour || !behaviour->WasActivated || behaviour->IsDone()) return false;
    const bool isCarried = behaviour->item && behaviour->item->holder;
    return !behaviour->Silent && !behaviour->DisableIndicator && !isCarried;
}

}  // namespace

void WishSigns::OnFrame() {
    const Ref<WishesManager> wishes = WishesManager::Instance();
    const auto isWished = [&](const Ref<Wish>& wish) {
        return std::any_of(wishes->CharactersList().begin(), wishes->CharactersList().end(),
                           [&](const auto& entry) { return entry.currentWish == wish; });
    };
    std::erase_if(shown, [&](const Shown& one) {
        if (IsForPlayer(one.wish) && isWished(one.wish)) return false;
        one.sign->target = nullptr;
        one.sign->GetEntity().SetActive(false);
        return true;
    });
    for (const WishesManager::CharacterSettings& entry : wishes->CharactersList()) {
        const Ref<Wish> wish = entry.currentWish;
        if (!IsForPlayer(wish) ||
            std::any_of(shown.begin(), shown.end(), [&](const Shown& one) { return one.wish == wish; }))
            continue;
        const Ref<Billboard> sign = HintsManager::Instance()->GetBillboard(wish->EntityRef());
        sign->Initialize(wish, wishes->Options().wishPopupPositionOffset);
        shown.push_back({wish, sign});
    }
}

REGISTER(WishSigns)
