#include "game/Wishes/WishPool.h"

#include <algorithm>

WishKind WishPool::TakeFitting(const std::function<bool(const WishKind&)>& fits, WishKind previous) {
    if (waiting.empty()) Refill();
    for (size_t i = 0; i < waiting.size(); ++i)
        if (fits(waiting[i])) return Take(i);

    WishKinds candidates;
    std::copy_if(catalogue.begin(), catalogue.end(), std::back_inserter(candidates), fits);
    return Draw(std::move(candidates), previous);
}

WishKind WishPool::TakeRandom(const WishKinds& busy, WishKind previous, bool rewardToo) {
    const auto fits = [&](const WishKind& kind) {
        return kind && !Contains(busy, kind) && (rewardToo || !kind->IsRewardWishNow()) && kind->IsAllowed();
    };
    return TakeFitting(fits, previous);
}

WishKind WishPool::TakeReward(const WishKinds& busy, WishKind previous) {
    const auto isReward = [](const WishKind& kind) { return kind && kind->IsRewardWishNow(); };
    const auto fits = [&](const WishKind& kind) { return isReward(kind) && !Contains(busy, kind); };
    if (std::none_of(waiting.begin(), waiting.end(), isReward)) {
        std::copy_if(catalogue.begin(), catalogue.end(), std::back_inserter(waiting), isReward);
        PutLastWishesBack();
    }
    return TakeFitting(fits, previous);
}

void WishPool::Add(WishKind kind, bool first) { waiting.insert(first ? waiting.begin() : waiting.end(), kind); }

void WishPool::SetUpFailed(WishKind kind) {
    if (!Contains(taken, kind)) return;
    if (++failures[kind] <= MOST_FAILURES) Add(kind, true);
    std::erase(taken, kind);
}

void WishPool::Withdrawn(WishKind kind, bool backToPool) {
    if (!Contains(taken, kind)) return;
    if (backToPool) Add(kind, true);
    std::erase(taken, kind);
}

void WishPool::Finished(WishKind kind) { AddLatest(lastWishes, kind, REMEMBERED); }

void WishPool::Refill() {
    waiting = catalogue;
    Random::Shuffle(waiting);
    PutLastWishesBack();
}

void WishPool::PutLastWishesBack() {
    int moves = 0;
    for (size_t i = 0; i < std::min(REMEMBERED, waiting.size());) {
        if (moves < int(REMEMBERED) && Contains(lastWishes, waiting[i])) {
            std::rotate(waiting.begin() + long(i), waiting.begin() + long(i) + 1, waiting.end());
            ++moves;
        } else {
            ++i;
        }
    }
}

WishKind WishPool::Take(size_t index) {
    const WishKind kind = waiting[index];
    waiting.erase(waiting.begin() + long(index));
    taken.push_back(kind);
    return kind;
}

WishKind WishPool::Draw(WishKinds candidates, WishKind previous) const {
    if (candidates.empty()) return nullptr;
    if (candidates.size() > 1) std::erase(candidates, previous);
    float sum = 0;
    for (const WishKind& kind : candidates) sum += kind->Weight();
    const float drawn = Random::Range(0.0f, sum);
    float passed = 0;
    for (const WishKind& kind : candidates)
        if ((passed += kind->Weight()) > drawn) return kind;
    return candidates[size_t(Random::Range(0, int(candidates.size())))];
}
