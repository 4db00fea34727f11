#pragma once
#include <vector>

#include "game/Wishes/WishesManagerOptions.h"

/// The rhythm of wishes: a batch fills, then some of it must finish before the next wish may come; now
/// and then a reward wish. Silent wishes are never counted here.
class WishBatch {
public:
    /// `options` may be tuned while the game runs, so they are asked each time.
    explicit WishBatch(const WishesManagerOptions& options)
        : options(&options), finished(options.CountWishesToUpdate) {}

    /// `waiting` are unclaimed hearts and running wishes together.
    bool MayAdd(int waiting) const;

    enum class Slot {
        Ordinary,
        Reward,
        FirstReward  // the extra one of the first batch; waits until another wish is active
    };
    Slot NextSlot(bool rewardWishIsRunning) const;
    /// Every so many wishes one is due that offers something.
    bool IsRewardSlot() const { return options->CountToRewardWish != 0 && counter % options->CountToRewardWish == 0; }
    /// The extra reward wish was chosen, whether there was one or not: it comes once a run.
    void FirstRewardChosen() { firstRewardWishIsSpawned = needsReset = true; }

    void Added(Ref<Object> wish);
    /// After the set-up of a chosen wish, also of one that failed.
    void SetUpDone();
    /// Finished, withdrawn or gone. False when it did not count.
    bool Removed(const Ref<Object>& wish);
    /// Wishes that went with their pet, without a word, count as finished too.
    void RemoveGone() { finished += int(std::erase(wishes, nullptr)); }
    void ResetCounter() { counter = 1; }

    int Counter() const { return counter; }
    const std::vector<Ref<Object>>& Wishes() const { return wishes; }

    bool dontSpawnFirstAdWish = false;  // while the game is still being taught

private:
    const WishesManagerOptions* options;
    std::vector<Ref<Object>> wishes;
    int finished;     // since the batch was last full
    int counter = 1;  // of wishes, from 1
    bool needsReset = false, firstRewardWishIsSpawned = false;
};
