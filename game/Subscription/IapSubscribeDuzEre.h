#pragma once
#include "game/Adverts/NoAdsAdRewardSystem.h"
#include "game/Shop/IAP.h"
#include "game/Subscription/PetActivator.h"
#include "game/Subscription/SubscribeDailyReward.h"
#include "game/Subscription/SubscribeMenu.h"

/// The product "House Club": a special cat, no adverts, and tickets for every day of a week. It is valid until the
/// saved end, also when the player is offline.
class IapSubscribeDuzEre final : public IAP {
public:
    void OnCreated() override;

    // Set in the scene.
    Ref<SubscribeDailyReward> _subscribeDailyReward;
    std::vector<Ref<SubscribeMenu>> _subscribeMenus;
    Ref<SubscribeUiContainer> _subscribeUiContainer;
    Ref<PetActivator> subscribePetActivator;
    // True: counts the days only once per start of the game, and does not invite the player at the start.
    bool avaliable = false;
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

/// Opens the invitation once at every start except the first, when nothing else is on the screen.
class SubscribeReminder final : public Component, public IBootstrapService {
public:
    static inline bool IsShownOnStart = false;
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    /// Prevents that until the next start. For long scripted runs about something else.
    void DontInvite() { isAllowed = false; }
    METHODS(DontInvite)

    // Set in the scene.
    Ref<IapSubscribeDuzEre> _iapSubscribeDuzEre;  // may be absent
    float _delayToShowMenu = 1;                   // seconds of real time that the player must have played
    FIELDS(_iapSubscribeDuzEre, _delayToShowMenu)

private:
    Routine ShowInAQuietMoment();
    bool isInitialized = false, isAllowed = true;
};
