#pragma once
#include "game/Scenes/RenderSettingsData.h"
#include "game/Scenes/SceneScript.h"
#include "game/Tables/TableValues.h"

/// What the park asks of the parts that it shares with the house.
class ParkScene final : public SceneScript {
public:
    /// Coins: here hearts are not what counts.
    void AddScore(int score);
    /// The player rested and watched an advert.
    void OnRestAdWatched() { AddScore(addScoreData->val); }
    /// For the park's home button.
    void ShowGoHomeMenu();
    METHODS(ShowGoHomeMenu, AddScore, OnRestAdWatched)

    void Setup() override;
    void Check(ContentCheck& check) const override { check.Needs(addScoreData, "addScoreData"); }

    Ref<StringIntData> addScoreData;  // coins for an advert watched in a rest
    std::string restRewardIcon = "coin";
    Ref<StringIntData> socialReward;  // for the first visit to a page of our friends outside
    std::string socialRewardIcon = "coin";
    RenderSettingsData renderSettings;
    std::string wardrobeOwner = "Ravidoduz";  // class of those who can be dressed here
    FIELDS(addScoreData, restRewardIcon, socialReward, socialRewardIcon, renderSettings, wardrobeOwner)
};
