#pragma once
#include <vector>

#include "game/Wishes/WishesManagerOptions.h"

/// The rhythm of wishes: when a batch is full, some of its wishes must finish before the next one may come. Now and
/// then the next one is a reward wish, which offers an advert or a paid activity. Silent wishes are never counted here.
class WishBatch {
public:
    /// `options` may be tuned while the game runs, so they are asked each time.
    explicit WishBatch(const WishesManagerOptions& options)
        : options(&options), finished(options.CountWishesToUpdate) {}

    /// `waiting` is the number of running wishes plus those whose hearts are not claimed yet.
    bool MayAdd(int waiting) const;

    enum class Slot {
        Ordinary,
        Reward,
        FirstReward  // the extra one of the first batch; it shows only when another wish is active
    };
    Slot NextSlot(bool rewardWishIsRunning) const;
    /// Whether a reward wish is due: every `CountToRewardWish` wishes there is one.
    bool IsRewardSlot() const { return options->CountToRewardWish != 0 && counter % options->CountToRewardWish == 0; }
    /// To be called when the extra reward wish's turn has come, even if no kind fitted: it is tried once per start of
    /// the game.
    void FirstRewardChosen() { firstRewardWishIsSpawned = needsReset = true; }

    void Added(Ref<Object> wish);
    /// To be called after each attempt to set up a chosen wish, also after a failed one.
    void SetUpDone();
    /// To be called when a wish is finished, withdrawn or destroyed. False when it was not part of the batch.
    bool Removed(const Ref<Object>& wish);
    /// Wishes that were destroyed together with their pet, without any call, count as finished, too.
    void RemoveGone() { finished += int(std::erase(wishes, nullptr)); }
    void ResetCounter() { counter = 1; }

    int Counter() const { return counter; }
    const std::vector<Ref<Object>>& Wishes() const { return wishes; }

    bool dontSpawnFirstAdWish = false;  // while the game is still being taught

private:
    const WishesManagerOptions* options;
    std::vector<Ref<Object>> wishes;
    int finished;     // wishes finished since the batch was last full
    int counter = 1;  // number of the next wish, from 1
    bool needsReset = false, firstRewardWishIsSpawned = false;
};
