#include "game/Unlocking/LaserPointerWrapper.h"

#include "game/Activities/UnlockOffer.h"
#include "game/Common/StringConstants.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/AdMarkers.h"
#include "game/Saving/Saved.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/ads/Ads.h"

using Corvale::Master::Ads;

REGISTER(LaserPointerWrapper, InterfaceApplyItem)
REGISTER(LaserPointerRewardActivity, RewardActivity)

static constexpr const char* LASER_WISH = "LaserPointerWish";

static Saved<int> UnlockOf(const std::string& activity) { return {StringConstants::ACTIVITY_ACTIVE + activity}; }
static bool IsLaserWish(const Ref<Wish>& wish) {
    return wish && wish->Behaviour && wish->Behaviour->wishId == LASER_WISH;
}
static void HandOver(const Ref<LaserPointer>& pointer, const Ref<IItemHolder>& holder) {
    if (TakeItemAbility* paws = dynamic_cast<TakeItemAbility*>(holder.Get())) paws->InteractWith(Ref<Item>(pointer));
}

// ---- locked or not ----

void LaserPointerWrapper::OnStart() {
    if (!laserPointer) laserPointer = Get<LaserPointer>();
    RewardActivated = UnlockOf(activityName).Get() == 1;
    SetLocked(!RewardActivated);
    if (RewardActivated) return Destroy(this);
    Events<WishEvents>::AddListener(WishEvents::OnWishActivated, this, &LaserPointerWrapper::WishActivated);
    Events<WishEvents>::AddListener(WishEvents::OnWishDone, this, &LaserPointerWrapper::WishDone);
    isInitialize = true;
    highlight.Init(this);
    UpdateVisual(false);
}

void LaserPointerWrapper::OnEnabled() {
    if (isInitialize) UpdateVisual(RewardActivated);
}
void LaserPointerWrapper::OnDisabled() {
    if (IAdMarkers::instance) IAdMarkers::instance->Hide(EntityRef());
}
void LaserPointerWrapper::OnDestroyed() {
    highlight.Release();
    Events<WishEvents>::RemoveListener(WishEvents::OnWishActivated, this, &LaserPointerWrapper::WishActivated);
    Events<WishEvents>::RemoveListener(WishEvents::OnWishDone, this, &LaserPointerWrapper::WishDone);
}

/// A busy item cannot be picked up, so the player's paws reach the lock instead.
void LaserPointerWrapper::SetLocked(bool isLocked) {
    laserPointer->busy = isLocked;
    laserPointer->RewardActivated = !isLocked;
}

void LaserPointerWrapper::UpdateVisual(bool isUnlocked) {
    highlight.SetActive(!isUnlocked);
    highlight.SetIntensiveHighlight(WishesManager::Instance()->WishIsActive(LASER_WISH));
    const Ref<IAdMarkers> markers = IAdMarkers::instance;
    if (!markers) return;
    if (isUnlocked) return markers->Hide(EntityRef());
    markers->Show(EntityRef(), shift, false);
    markers->SetUnlocked(EntityRef(), false);
}

// ---- unlocking it ----

void LaserPointerWrapper::Apply(Ref<Item> item, Ref<IItemHolder> newHolder) {
    if (item) return;
    holder = newHolder;
    const UnlockOffer offer{
        .viewId = useAdMenu ? activityName : "", .placement = placement, .analyticsKey = analyticsKey};
    RewardActivated ? GiveTo(holder) : offer.Ask({this, &LaserPointerWrapper::Answered});
}

void LaserPointerWrapper::Answered(bool isPaid) {
    if (!isPaid || RewardActivated) return;
    RewardActivated = true;
    UnlockOffer::Remember(UnlockOf(activityName).Key());
    UpdateVisual(true);
    UnlockOffer{.viewId = activityName}.CloseWindow();
    GiveTo(holder);
}

void LaserPointerWrapper::GiveTo(Ref<IItemHolder> to) {
    SetLocked(false);
    HandOver(laserPointer, to);
    Destroy(this);
}

// ---- lent for a wish ----

void LaserPointerWrapper::WishActivated(Ref<Wish> wish) {
    if (!IsLaserWish(wish)) return;
    highlight.SetIntensiveHighlight(true);
    // The player may still hold the pointer since the last wish.
    laserPointer->onThrow.RemoveAll(Callback<Ref<Item>, Vec3>(this, &LaserPointerWrapper::Thrown));
    if (!Ads::HasAnyNoAdsReason()) return;
    SetLocked(false);
    UpdateVisual(true);
}

void LaserPointerWrapper::WishDone(Ref<Wish> wish) {
    if (!IsLaserWish(wish)) return;
    highlight.SetIntensiveHighlight(false);
    if (!Ads::HasAnyNoAdsReason()) return;
    if (!laserPointer->holder) return Thrown();
    // If the player holds the pointer, the wish waits until it is put down.
    laserPointer->onThrow.Add(Callback<Ref<Item>, Vec3>(this, &LaserPointerWrapper::Thrown));
}

void LaserPointerWrapper::Thrown() {
    laserPointer->onThrow.RemoveAll(Callback<Ref<Item>, Vec3>(this, &LaserPointerWrapper::Thrown));
    if (RewardActivated) return;
    SetLocked(true);
    UpdateVisual(false);
}

// ---- the simpler one ----

void LaserPointerRewardActivity::OnStart() {
    RewardActivity::OnStart();
    if (activated) Destroy(this);
}
void LaserPointerRewardActivity::OnActivate(Ref<Item>, Ref<IItemHolder> holder) {
    Done();
    const Ref<LaserPointer> pointer = Get<LaserPointer>();
    pointer->SetActive(true);
    HandOver(pointer, holder);
    Destroy(this);
}
