#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Views/Menu.h"

/// Offers a reward for an advert to a player who is idle. The present scene decides which reward.
class InterstitialMenu final : public Menu {
public:
    Event<> onAdWatched;
    void ClearOnAdWatched() { onAdWatched.Clear(); }
    /// Sets the reward that is offered, and the callback that gives it. Replaces the reward of an earlier scene.
    void SetReward(const std::string& picture, int amount, Callback<> onWatched);

    /// For the countdown, and other buttons of the scene.
    void Open();
    void WatchAd();
    METHODS(Open, WatchAd)

    void Initialize() override;
    void Show(Turn turn) override;
    void OnFrame() override;

    std::string placement = "inter_inactivity";
    // Sent when it opens.
    std::string analyticsEventName = "meta_activities", analyticsEventValue = "inactivity_popup_show";
    FIELDS(placement, analyticsEventName, analyticsEventValue)

private:
    void Answered(bool wasWatched);
    void CloseIfOpen();

    static constexpr float GUARD_SECONDS = 3;
    Ref<Image> rewardIcon;
    Ref<Label> lblReward;
    bool isAnnounced = false;  // a countdown was running when it was opened
    bool skip = false;         // an advert may still be on its way, so the button must not close the window yet
    float skipTimer = 0;       // real seconds in which further taps ask for no other advert
};
