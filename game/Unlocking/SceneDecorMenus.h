#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Look/Card.h"
#include "game/Unlocking/RewardActivityMenu.h"

/// The window in which the player repairs a decoration of the house, such as the aquarium. Then it opens the window
/// with things for that decoration.
class UnlockSceneDecorMenu final : public RewardActivityMenu {
public:
    UnlockSceneDecorMenu() { placement = "rew_aquarium_repair"; }

    std::string decorId;        // id of the decoration, passed to the house when the player has paid
    std::string upgradeViewId;  // the window that follows
    std::string rewardWatchKey = "reward_watch", watchKey = "aquarium", fixWatchKey = "aquarium_fix";
    FIELDS(decorId, upgradeViewId, rewardWatchKey, watchKey, fixWatchKey)
    void Check(ContentCheck& check) const override;

protected:
    void Give() override;
    void NoAdvert() override {}
    void ReportAdvert() override;
};

/// One thing that the player can put into a decoration. It is on the same entity as its card.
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

    /// Raised when the player has chosen this thing.
    Event<Ref<UpgradeSceneDecorCard>> OnUpgraded;

    std::string upgradeId;     // key in the saved game, also passed to the house; empty: the name of the card
    std::string analyticsKey;  // "event>key>value"
    FIELDS(upgradeId, analyticsKey)
    std::string ownedTerm;  // text on the card once the player owns the thing

private:
    Ref<AdButton> adButton;
    bool isUpgraded = false;
};

/// The window with things for a decoration, of which one can be in it at a time.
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
