#pragma once
#include "game/Actions/GameAction.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Economy/Progression.h"
#include "game/Offers/ShortageMenus.h"
#include "game/Park/Ravidoduz.h"
#include "game/Park/Recovery.h"

/// Every like that is given in the park passes here. Those of the player cost likes and raise the park level.
class LikesManager final : public AbstractSingleton<LikesManager>, public ILikes {
public:
    /// Null outside of the park.
    static Ref<LikesManager> Current() { return Scenes::Find<LikesManager>(); }

    void Like(Ref<Ravidoduz> from, Ref<Ravidoduz> to);
    /// From the player, to the visitor who was looked at last.
    void GiveLike();
    /// Never above the most that one may have: whoever has more is brought down to it.
    void AddLikes(int likes) override;
    void AddScore(int s) { progression->AddScore(s); }

    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> player;
    std::string likeSprite = "like";
    Ref<StringIntData> likesRecoveryTimeSec, maxLikes, likesSpend;
    Ref<GameAction> startCompetition;                // a new level waits while it is forbidden: in races, on rides
    std::vector<Ref<StringIntData>> progressPoints;  // score at which each level begins
    FIELDS(player, likeSprite, likesRecoveryTimeSec, maxLikes, likesSpend, startCompetition, progressPoints)
    void Check(ContentCheck& check) const override;

protected:
    void Initialize() override;

private:
    void Progression_onNextLevelReached(int level, int levelMax);
    void CelebrateLevel();

    std::unique_ptr<Recovery> recovery;
    std::shared_ptr<Progression> progression;
    bool hasNewLevel = false;  // that was not celebrated yet
    int calmFrames = 0;
};

/// Flags come back by themselves, too.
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
