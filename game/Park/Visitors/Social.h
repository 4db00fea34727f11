#pragma once
// What others make a visitor do: show an emoji, like somebody, race, sit in a ride.

#include "game/Park/Competitions/RaceCheckpoint.h"
#include "game/Park/Visitors/Wandering.h"

class QB_Emoji final : public RavidoduzBehaviour {
public:
    /// Shows one of its emojis in so many seconds, turned to `emojiTarget`.
    void Arm(float delay) {
        play = true;
        timer = delay;
    }

    bool IsValid() const override { return play; }
    void Exit() override;
    Routine Job() override;

    std::vector<Ref<AnimationClip>> emojiAnimations;
    bool play = false;
    float duration = -1;  // seconds that a looping clip is held; 0 and less: once
    float timer = 0;
    Ref<Entity> emojiTarget;  // may be absent
};

class QB_Like final : public RavidoduzBehaviour {
public:
    bool IsValid() const override { return bool(target); }
    void Enter() override;
    Routine Job() override;

    Ref<Ravidoduz> target;  // whom it is going to like

private:
    float timer = 0;
};

/// Runs through the points of a competition, in an order of its own.
class QB_Race final : public QB_Move {
public:
    /// It has touched that one.
    void CheckPoint(const Ref<RaceCheckpoint>& checkPoint);
    void Stop();
    /// The nearest of those that are left, -1 without any.
    int GetNearestPointInd() const;

    bool IsValid() const override { return !points.empty() || gameStarted || waitForEnd; }
    void Enter() override;
    Routine Job() override;
    void DrawDebug(DebugPen& pen) const override;

    // The competition's.
    std::vector<Ref<RaceCheckpoint>> points, collectedPoints;  // still to be reached; reached
    bool gameStarted = false;                                  // between the signal and the end
    bool waitForEnd = false;                                   // it has finished and stands at its place
    bool smart = false;                                        // always runs to the nearest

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

/// Sits in a ride until it has had enough.
class QB_SocialActivity final : public RavidoduzBehaviour {
public:
    /// Takes the seat now.
    void ForceSet(Ref<Hearthlings::SocialActivity::SocialActivity> activity,
                  Ref<Hearthlings::SocialActivity::SocialActivityPlace> socialActivityPlace);
    /// The ride has let it go.
    void Break();
    /// Asks the ride to let it go. False when it sits nowhere, or the ride refuses.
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
