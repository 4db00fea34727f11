#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/Prelude.h"

/// What the pool needs to know of a kind of wish.
class IWishKind {
public:
    virtual ~IWishKind() = default;
    virtual bool IsAllowed() const = 0;
    /// Offers an advert or an activity that is not paid for yet.
    virtual bool IsRewardWishNow() const = 0;
    /// How likely it is in a draw, relative to the other kinds.
    virtual float Weight() const = 0;
};
using WishKind = Ref<IWishKind>;
using WishKinds = std::vector<WishKind>;

/// Chooses the next kind of wish: all kinds in shuffled order, then all again; when none of the pool
/// fits, a weighted draw over the whole catalogue.
class WishPool {
public:
    /// `busy` are the kinds that run now, `previous` is the pet's last one. Null when no kind fits.
    WishKind TakeRandom(const WishKinds& busy, WishKind previous, bool rewardToo = false);
    WishKind TakeReward(const WishKinds& busy, WishKind previous);

    void Add(WishKind kind, bool first);
    /// To be called when a pet has found a place for a kind that was taken.
    void SetUp(WishKind kind) { failures[kind] = 0; }
    /// To be called when there was no place for it. The kind is next in line again, until it has failed ten times in a
    /// row.
    void SetUpFailed(WishKind kind);
    /// A satisfied kind is not put back into the pool.
    void Satisfied(WishKind kind) { std::erase(taken, kind); }
    void Withdrawn(WishKind kind, bool backToPool);
    /// The three kinds that finished last do not come first in the next round.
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
