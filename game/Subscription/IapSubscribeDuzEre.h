#pragma once
#include "game/Adverts/NoAdsAdRewardSystem.h"
#include "game/Shop/IAP.h"
#include "game/Subscription/PetActivator.h"
#include "game/Subscription/SubscribeDailyReward.h"
#include "game/Subscription/SubscribeMenu.h"

/// The House Club: a special cat, no adverts, and tickets for every day of a week.
/// It holds until its saved end, also offline.
class IapSubscribeDuzEre final : public IAP {
public:
    void OnCreated() override;

    // Set in the scene.
    Ref<SubscribeDailyReward> _subscribeDailyReward;
    std::vector<Ref<SubscribeMenu>> _subscribeMenus;
    Ref<SubscribeUiContainer> _subscribeUiContainer;
    Ref<PetActivator> subscribePetActivator;
    bool avaliable = false;  // counts the days only once in a run; then nobody is invited at its start
    FIELDS(_subscribeDailyReward, _subscribeMenus, _subscribeUiContainer, subscribePetActivator, avaliable)
    void Check(ContentCheck& check) const override;

protected:
    void InternalInit() override;
    void OnPriceLoaded() override;
    void Keep() override;
    void TakeBack() override;
    void Announce(bool isNew) override;

private:
    void LaunchDailyReward();
    Routine WaitForItsEnd();
    bool _isLaunched = false;
    RoutineHandle end;
};

/// Invites once at every start but the first, when nothing else is going on.
class SubscribeReminder final : public Component, public IBootstrapService {
public:
    static inline bool IsShownOnStart = false;
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    /// Not in this run: for scripts that are about something else and take long.
    void DontInvite() { isAllowed = false; }
    METHODS(DontInvite)

    // Set in the scene.
    Ref<IapSubscribeDuzEre> _iapSubscribeDuzEre;  // may be absent
    float _delayToShowMenu = 1;                   // real seconds of play
    FIELDS(_iapSubscribeDuzEre, _delayToShowMenu)

private:
    Routine ShowInAQuietMoment();
    bool isInitialized = false, isAllowed = true;
};
