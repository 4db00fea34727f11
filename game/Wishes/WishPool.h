#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/Prelude.h"

/// A kind of wish, as far as choosing between them goes.
class IWishKind {
public:
    virtual ~IWishKind() = default;
    virtual bool IsAllowed() const = 0;
    /// Offers an advert or an activity that is not paid for yet.
    virtual bool IsRewardWishNow() const = 0;
    /// Its share in a draw.
    virtual float Weight() const = 0;
};
using WishKind = Ref<IWishKind>;
using WishKinds = std::vector<WishKind>;

/// Chooses the next kind of wish: all kinds in shuffled order, then all again; when none of the pool
/// fits, a weighted draw over the whole catalogue.
class WishPool {
public:
    /// `busy` are the kinds that run now, `previous` the pet's last one. None when nothing fits.
    WishKind TakeRandom(const WishKinds& busy, WishKind previous, bool rewardToo = false);
    WishKind TakeReward(const WishKinds& busy, WishKind previous);

    void Add(WishKind kind, bool first);
    /// A taken kind found its place.
    void SetUp(WishKind kind) { failures[kind] = 0; }
    /// It found none: next in line again, until it has failed ten times in a row.
    void SetUpFailed(WishKind kind);
    /// Nobody will give it back any more.
    void Satisfied(WishKind kind) { std::erase(taken, kind); }
    void Withdrawn(WishKind kind, bool backToPool);
    /// The last three do not open the next round.
    void Finished(WishKind kind);

    WishKinds catalogue;
    const WishKinds& Waiting() const { return waiting; }

private:
    void Refill();
    void PutLastWishesBack();
    WishKind Take(size_t index);
    WishKind TakeFitting(const std::function<bool(const WishKind&)>& fits, WishKind previous);
    WishKind Draw(WishKinds candidates, WishKind previous) const;

    static constexpr int MOST_FAILURES = 9;
    static constexpr size_t REMEMBERED = 3;
    WishKinds waiting;
    WishKinds taken;
    WishKinds lastWishes;  // oldest first
    std::map<WishKind, int> failures;
};
