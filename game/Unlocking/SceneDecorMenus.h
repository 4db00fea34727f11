#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Look/Card.h"
#include "game/Unlocking/RewardActivityMenu.h"

/// Mends a decoration of the house, and then shows what else it can have.
class UnlockSceneDecorMenu final : public RewardActivityMenu {
public:
    UnlockSceneDecorMenu() { placement = "rew_aquarium_repair"; }

    std::string decorId;        // told to the house when it is paid
    std::string upgradeViewId;  // the window that follows
    std::string rewardWatchKey = "reward_watch", watchKey = "aquarium", fixWatchKey = "aquarium_fix";
    FIELDS(decorId, upgradeViewId, rewardWatchKey, watchKey, fixWatchKey)
    void Check(ContentCheck& check) const override;

protected:
    void Give() override;
    void NoAdvert() override {}
    void ReportAdvert() override;
};

/// One thing that a decoration can have, beside its card. Once paid it is the player's.
class UpgradeSceneDecorCard final : public Component {
public:
    void Initialize();
    void Upgrade() { SetUpgraded(true); }
    void SetUpgraded(bool value);
    bool IsUpgraded() const { return isUpgraded; }
    void Save() const;
    void Load();
    void RefreshButtons();
    void OnEnabled() override { RefreshButtons(); }  // the language may have changed

    /// Raised with every change.
    Event<Ref<UpgradeSceneDecorCard>> OnUpgraded;

    std::string upgradeId;     // it is saved under that, and the house is told it; the card's name when empty
    std::string analyticsKey;  // "event>key>value"
    FIELDS(upgradeId, analyticsKey)
    std::string ownedTerm;  // what it says from then on

private:
    Ref<AdButton> adButton;
    bool isUpgraded = false;
};

/// The things that a decoration can have; one goes into it at a time.
class UpgradeSceneDecorMenu final : public SoundingMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;

    bool isPlaySoundOnShow = false;
    Ref<AudioClip> onShowAudioClipId;
    FIELDS(isPlaySoundOnShow, onShowAudioClipId)

private:
    void Upgraded(Ref<UpgradeSceneDecorCard> card);
};
