#pragma once
// Behaviours that other parts of the park start: showing an emoji, liking somebody, racing, sitting on a ride.

#include "game/Park/Competitions/RaceCheckpoint.h"
#include "game/Park/Visitors/Wandering.h"

class QB_Emoji final : public RavidoduzBehaviour {
public:
    /// After `delay` seconds the visitor turns to `emojiTarget` and shows one of its emojis.
    void Arm(float delay) {
        play = true;
        timer = delay;
    }

    bool IsValid() const override { return play; }
    void Exit() override;
    Routine Job() override;

    std::vector<Ref<AnimationClip>> emojiAnimations;
    bool play = false;
    float duration = -1;  // seconds for which the clip is looped; 0 or less: it is played once
    float timer = 0;
    Ref<Entity> emojiTarget;  // may be absent
};

class QB_Like final : public RavidoduzBehaviour {
public:
    bool IsValid() const override { return bool(target); }
    void Enter() override;
    Routine Job() override;

    Ref<Ravidoduz> target;  // the character that it is going to like

private:
    float timer = 0;
};

/// The visitor runs to all checkpoints of a competition, in an order of its own.
class QB_Race final : public QB_Move {
public:
    /// To be called when the visitor has touched that checkpoint.
    void CheckPoint(const Ref<RaceCheckpoint>& checkPoint);
    void Stop();
    /// Index of the nearest checkpoint that is left, or -1.
    int GetNearestPointInd() const;

    bool IsValid() const override { return !points.empty() || gameStarted || waitForEnd; }
    void Enter() override;
    Routine Job() override;
    void DrawDebug(DebugPen& pen) const override;

    // Set by the competition.
    std::vector<Ref<RaceCheckpoint>> points, collectedPoints;  // still to be reached; reached
    bool gameStarted = false;                                  // between the signal and the end
    bool waitForEnd = false;                                   // it has finished and stands at its place
    bool smart = false;                                        // always runs to the nearest checkpoint

    bool drawPath = false;  // in the debug view
    FIELDS(drawPath)

private:
    void Run();
    void ChooseTarget(bool mayTakeNearest);
    void CreatePath(Vec3 targetPos);
    Ref<RaceCheckpoint> Target() const;

    std::vector<Vec3> path;
    int targetPointInd = -1;
    float recalculatePathTimer = 0;
};

namespace Hearthlings::SocialActivity {
class SocialActivity;
class SocialActivityPlace;
}  // namespace Hearthlings::SocialActivity

/// The visitor sits on a ride for a random time.
class QB_SocialActivity final : public RavidoduzBehaviour {
public:
    /// The visitor takes the seat at once.
    void ForceSet(Ref<Hearthlings::SocialActivity::SocialActivity> activity,
                  Ref<Hearthlings::SocialActivity::SocialActivityPlace> socialActivityPlace);
    /// To be called when the ride has let the visitor go.
    void Break();
    /// Asks the ride to let the visitor go. False when it sits on no ride, or the ride refuses.
    bool Deactivate();
    bool Busy() const { return bool(socialActivity); }

    int priority() const override { return _priority; }
    bool IsValid() const override { return socialActivity && interactSocialActivityDuration > 0; }
    void Exit() override;
    Routine Job() override;

    float minimalActiveNPCDelay = 10, maximumActiveNPCDelay = 30;  // seconds that a stay lasts
    FIELDS(minimalActiveNPCDelay, maximumActiveNPCDelay)

private:
    static constexpr int SEATED = 500, FREE = -500;  // priorities
    Ref<Hearthlings::SocialActivity::SocialActivity> socialActivity;
    float interactSocialActivityDuration = 0;
};
