#pragma once
#include "engine/ui/ScrollArea.h"
#include "game/Common/IBootstrapService.h"
#include "game/Look/Track.h"
#include "game/Rewards/ISeasonPass.h"
#include "game/SeasonPass/EndlessPets.h"
#include "game/SeasonPass/IVavezevi.h"
#include "game/SeasonPass/LevelUpMenu.h"
#include "game/SeasonPass/PetMark.h"
#include "game/Tables/TableValues.h"

class GameController;

namespace Game::Scripts::Davaroz {

/// The endless road after the last mark: each further level brings one more pet. The window shows a short row of marks,
/// with the player's present place in the middle.
class VavezeviEndless final : public Menu, public IVavezevi, public IEndlessRoad {
public:
    /// To be called once at the start of the game. Also gives the player what was missed when the game was closed.
    void SubscribeProgression();
    Ref<Reward> TryGetGeneratedReward(int level) override;
    /// Gives the player some hearts for an advert.
    void BonusClaimed();
    METHODS(BonusClaimed)

    // ---- called by the window for a new level ----
    void PetClaimed(Ref<PetReward> petReward) override;
    void HidePet(Ref<PetReward> petReward) override;
    void ShowPetInBox(Ref<PetReward>) override {}
    void SkipPet() override {}

    void Initialize() override;
    void OnEnabled() override;

    // Set in the scene.
    Ref<GameController> gameController;
    Ref<LevelUpMenu> levelUpMenu;
    // How many marks are shown before and after the player's place.
    int numberOfRewardsLeft = 2, numberOfRewardsRight = 3;
    float distanceBetweenRewards = 410, margin = 200;
    int uniqueCatsInRow = 10;                    // no pet comes twice within so many levels
    float progressAnimationSpeed = 1;            // hearts a second
    float defaultScreenPosAnimationTime = 0.1f;  // seconds
    Ref<StringIntData> bonusReward;
    Ref<Entity> scoreIconSample;
    FIELDS(gameController, levelUpMenu, numberOfRewardsLeft, numberOfRewardsRight, distanceBetweenRewards, margin,
           uniqueCatsInRow, progressAnimationSpeed, defaultScreenPosAnimationTime, bonusReward, scoreIconSample)
    void Check(ContentCheck& check) const override;

private:
    using MarkState = VavezeviMark::MarkState;
    void RestoreProgress();
    void Deliver(int level);
    void OnScoreAdded();
    void LevelReachedHandler(int previousLevel, int currentLevel);
    Routine CelebrateLater();
    /// The next level to celebrate. Above the player's level when there is nothing to celebrate.
    int NextToCelebrate();
    Routine PlayProgressAnimation(int fromScore);
    Routine Celebrate(Ref<PetMark> mark);
    void Leave();
    void LevelUpClosed() { isCelebrating = false; }

    // ---- the row ----
    std::vector<int> CalculateNearbyScores(int level) const;
    int LevelFor(int ofScore) const;
    void SetStartScreen(int ofScore);
    void UpdateMarks(int shownScore);
    Ref<PetMark> CreateMarker(int markScore);
    void PlaceRow(float shownScore);
    void MoveBackground(float by);

    std::shared_ptr<Progression> progression;
    EndlessPets pets;
    std::vector<Ref<PetMark>> markers, poolMarkers;
    std::vector<Ref<Element>> usingBackgrounds, poolBackgrounds;  // from left to right
    Ref<PetMark> currentMarker, petMarkTemplate;
    Ref<Element> content;
    Ref<Track> track;
    Ref<Entity> touchBlock;
    Ref<Label> scoreLabel;
    float contentSizeX = 0, distanceForOneScore = 1, placedScore = 0;
    bool isCelebrating = false;
    RoutineHandle barAnimation;
};

/// Connects the endless road to the player's level when the game starts.
class VavezeviEndlessSubscriber final : public Component, public IBootstrapService {
public:
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    Ref<VavezeviEndless> vavezeviEndless;
    FIELDS(vavezeviEndless)
    void Check(ContentCheck& check) const override { check.Needs(vavezeviEndless, "vavezeviEndless"); }

private:
    bool isInitialized = false;
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::VavezeviEndless;
