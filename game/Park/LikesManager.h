#pragma once
#include "game/Actions/GameAction.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Economy/Progression.h"
#include "game/Offers/ShortageMenus.h"
#include "game/Park/Ravidoduz.h"
#include "game/Park/Recovery.h"

/// Handles every like that a character of the park gives to another. A like from the player costs one of the player's
/// likes. Likes from and to the player raise the park level.
class LikesManager final : public AbstractSingleton<LikesManager>, public ILikes {
public:
    /// Null outside of the park.
    static Ref<LikesManager> Current() { return Scenes::Find<LikesManager>(); }

    void Like(Ref<Ravidoduz> from, Ref<Ravidoduz> to);
    /// Lets the player like the visitor who was looked at last.
    void GiveLike();
    /// Adds likes to the player's balance, up to the limit. A balance above the limit is brought down to it.
    void AddLikes(int likes) override;
    void AddScore(int s) { progression->AddScore(s); }

    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> player;
    std::string likeSprite = "like";
    Ref<StringIntData> likesRecoveryTimeSec, maxLikes, likesSpend;
    // While it is forbidden, as in races and on rides, a new level is not celebrated yet.
    Ref<GameAction> startCompetition;
    std::vector<Ref<StringIntData>> progressPoints;  // score at which each level begins
    Ref<Entity> heartsFlyTo;                         // hearts that are won in the park count in the house
    FIELDS(player, likeSprite, likesRecoveryTimeSec, maxLikes, likesSpend, startCompetition, progressPoints,
           heartsFlyTo)
    void Check(ContentCheck& check) const override;

protected:
    void Initialize() override;

private:
    /// Shows the level of the park or of the house.
    void SwitchProgress(bool isPark);
    void Progression_onNextLevelReached(int level, int levelMax);
    Routine CelebrateLevel();

    std::unique_ptr<Recovery> recovery;
    std::shared_ptr<Progression> progression;
    RoutineHandle celebrating;
};

/// Gives the player a new flag, the entry fee of competitions, every so often.
class FlagsRecoverManager final : public Component {
public:
    void OnStart() override;
    void OnFrame() override { recovery->Tick(Time::Delta()); }
    void OnDestroyed() override;

    Ref<StringIntData> flagsRecoveryTimeSec, maxFlags;
    FIELDS(flagsRecoveryTimeSec, maxFlags)
    void Check(ContentCheck& check) const override;

private:
    void OnCurrencyValueChanged(CurrencyType type);
    std::unique_ptr<Recovery> recovery;
};
