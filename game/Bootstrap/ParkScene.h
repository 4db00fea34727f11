#pragma once
#include "game/Scenes/RenderSettingsData.h"
#include "game/Scenes/SceneScript.h"
#include "game/Tables/TableValues.h"

/// Sets up everything that the park and the house share when the park is loaded.
class ParkScene final : public SceneScript {
public:
    /// Adds coins, because the park pays in coins and not in hearts.
    void AddScore(int score);
    /// Called when the player has watched an advert during a break.
    void OnRestAdWatched() { AddScore(addScoreData->val); }
    /// For the park's home button.
    void ShowGoHomeMenu();
    METHODS(ShowGoHomeMenu, AddScore, OnRestAdWatched)

    void Setup() override;
    void Check(ContentCheck& check) const override { check.Needs(addScoreData, "addScoreData"); }

    Ref<StringIntData> addScoreData;  // coins for an advert watched during a break
    std::string restRewardIcon = "coin";
    Ref<StringIntData> socialReward;  // coins for the first visit to a web page of the game
    std::string socialRewardIcon = "coin";
    RenderSettingsData renderSettings;
    std::string wardrobeOwner = "Ravidoduz";  // class of the characters that can be dressed here
    FIELDS(addScoreData, restRewardIcon, socialReward, socialRewardIcon, renderSettings, wardrobeOwner)
};
