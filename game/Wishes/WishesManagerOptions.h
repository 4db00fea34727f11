#pragma once
#include "engine/Prelude.h"

/// How often wishes come and how many at once.
class WishesManagerOptions final : public Asset {
public:
    int MaxWishes() const { return maxWishes; }
    float TimeBetweenWishes() const { return timeBetweenWishes; }
    Vec3 WishPopupPositionOffset() const { return wishPopupPositionOffset; }

    void SetWishDelay(float seconds) { timeBetweenWishes = seconds; }
    void SetMaxWishes(int most) { maxWishes = most; }
    void SetCountWishesToUpdate(int count) { CountWishesToUpdate = count; }
    void SetCountToRewardWish(int count) { CountToRewardWish = count; }

    Vec3 wishPopupPositionOffset{0};        // added to each kind's own bubble offset
    int maxWishes = 3;                      // running wishes plus those with unclaimed hearts; 0: no limit
    float timeBetweenWishes = 15;           // pause after each new and each finished wish
    int CountWishesToUpdate = 2;            // how many wishes of a full batch must finish before the next one comes
    int CountToRewardWish = 4;              // every so many wishes there is a reward wish; 0: never
    bool CanSpawnMoreOneRewardWish = true;  // a reward wish may come while another one is running
    bool RewardWishAtFirstGroup = true;     // the third wish after each start of the game is a reward wish
    FIELDS(wishPopupPositionOffset, maxWishes, timeBetweenWishes, CountWishesToUpdate, CountToRewardWish,
           CanSpawnMoreOneRewardWish, RewardWishAtFirstGroup)
};
