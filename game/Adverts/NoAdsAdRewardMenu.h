#pragma once
#include "engine/tween/Tween.h"
#include "game/Adverts/AdButton.h"
#include "game/Adverts/NoAdsAdRewardSystem.h"
#include "game/Look/Panel.h"
#include "game/Views/Menu.h"

/// The card in the HUD: opens the road to some hours without adverts, and counts them down.
class NoAdsAdRewardButton final : public Component {
public:
    void Initialize(Ref<NoAdsAdRewardSystem> system);
    void SetStatusTimerVisual(bool on);
    void OnFrame() override;

    // Set in the scene.
    Ref<Button> openNoAdsAdRewardWindow;
    Ref<Entity> timerContainer;  // with the text
    FIELDS(openNoAdsAdRewardWindow, timerContainer)

private:
    void Open();
    Ref<NoAdsAdRewardSystem> noAdsAdRewardSystem;
    int shownSeconds = -1;
};

/// One step on that road: done, the next one, or still locked.
class NoAdsAdRewardProgressIcon final : public Component {
public:
    enum class Look { Done, Next, Locked };
    void SetNumber(int number) const;
    void SetLook(Look look) const;
    /// Makes the tick jump.
    void Celebrate() const;
};

/// A road of adverts: after the last one, the player sees none for some hours.
class NoAdsAdRewardMenu final : public SoundingMenu {
public:
    void Initialize() override;
    void Initialize(Ref<NoAdsAdRewardSystem> system);
    void Show(Turn turn) override;
    void OnDisabled() override { progress.Stop(); }

    // Set in the scene.
    Ref<Entity> stepIconTemplate, endIconTemplate;
    float progressSliderDuration = 1;  // real seconds
    FIELDS(stepIconTemplate, endIconTemplate, progressSliderDuration)

private:
    float ShareOf(int step) const;
    void ShowSteps(int done) const;
    void StepPaid();
    void StepReached();
    void StepCelebrated();

    Ref<NoAdsAdRewardSystem> noAdsRewardSystem;
    Ref<AdButton> watchAdButton;
    Ref<Button> closeButton;
    Ref<Panel> progressSlider;
    std::vector<Ref<NoAdsAdRewardProgressIcon>> icons;  // without the goal
    Tween progress;
};
