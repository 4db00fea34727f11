#include "game/Wishes/WishBatch.h"

#include <algorithm>

bool WishBatch::MayAdd(int waiting) const {
    if (options->maxWishes > 0 && waiting >= options->maxWishes) return false;
    // A batch may hold fewer wishes than `CountWishesToUpdate`, so an empty one always lets the next wish come.
    return wishes.empty() || finished >= options->CountWishesToUpdate;
}

WishBatch::Slot WishBatch::NextSlot(bool rewardWishIsRunning) const {
    if (options->RewardWishAtFirstGroup && !dontSpawnFirstAdWish && !firstRewardWishIsSpawned &&
        (counter == 2 || counter == 3) && wishes.size() == 2)
        return Slot::FirstReward;
    if (!IsRewardSlot()) return Slot::Ordinary;
    return rewardWishIsRunning && !options->CanSpawnMoreOneRewardWish ? Slot::Ordinary : Slot::Reward;
}

void WishBatch::Added(Ref<Object> wish) {
    wishes.push_back(wish);
    if (int(wishes.size()) >= options->maxWishes) finished = 0;
    ++counter;
}

void WishBatch::SetUpDone() {
    if (needsReset) counter = 1;
    needsReset = false;
}

bool WishBatch::Removed(const Ref<Object>& wish) {
    if (std::erase(wishes, wish) == 0) return false;
    ++finished;
    return true;
}

REGISTER(WishesManagerOptions)
