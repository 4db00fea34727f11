#pragma once
#include "game/Adverts/BannerBG.h"
#include "game/Adverts/InterstitialAds.h"
#include "game/Offers/OfferMenus.h"
#include "general/CircularCollection.h"

class Wish;

/// Decides when an offer opens by itself: after every few adverts that followed an action of the player, sometimes in
/// place of an advert, and for players without adverts after a wish.
class OffersManager final : public AbstractSingleton<OffersManager>, public IBootstrapService, public IAdBreakOffers {
public:
    /// Whether that window may open as an offer now. False for windows that are no offers.
    static bool CanShowAsOffer(const std::string& viewId);
    void ShowNextAfterInterOffer();
    bool TryShowNextAdBreakOffer() override;
    bool IsAnyOfferBlockingTimer() const override;
    bool IsSubscribeMenuShowing() const;
    void ShowWindowForBanner();
    METHODS(ShowNextAfterInterOffer, ShowWindowForBanner)

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<BannerBG> bannerBg;
    int firstTimeIntersForAfterInterOffer = 2;  // adverts before the first offer after the game has started
    int intersForAfterInterOffer = 3;           // adverts between later offers
    std::vector<Ref<Menu>> offersAfterInters, offersAfterHasNoAds;  // the second list is for players without adverts
    FIELDS(bannerBg, firstTimeIntersForAfterInterOffer, intersForAfterInterOffer, offersAfterInters,
           offersAfterHasNoAds)

private:
    void OnAdFinished(const std::string& placement);
    void OnAdBreakCountdownTimerEnd();
    void OnInactivityCountdownTimerEnd();
    void OnWishSatisfied();
    void QueueOne(Routine offer);
    Routine ShowWhenFree();
    Routine ShowAfterWish();

    Module::General::CircularCollection<Ref<Menu>> offersAfterInterCycle, offersAfterHasNoAdsCycle;
    RoutineHandle waiting;
    int offerAfterInterIntersCounter = 0;
    bool isFirstTimeAfterInterOffer = true, mustShowAdBreakOfferAfterWish = false, isInitialized = false;
};
