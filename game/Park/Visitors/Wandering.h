#pragma once
// What visitors do when nobody wants anything of them: choose a place, walk there, stand about, follow somebody.

#include "game/Park/Ravidoduz.h"
#include "game/Park/Visitors/RavidoduzBehaviour.h"

class QB_Emoji;

/// Looks for a free place to go to.
class QB_ChoosePoint final : public RavidoduzBehaviour {
public:
    Routine Job() override;
};

class QB_Move : public RavidoduzBehaviour {
public:
    bool IsValid() const override { return !condition->path.empty(); }
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    /// One frame along that way, which loses the points that are reached. False when there is none.
    bool MoveLogic(std::vector<Vec3>& path);
    void Jump();

    float moveSpeed = 2.5f;  // metres a second
    bool log = false;        // tells every step
    FIELDS(moveSpeed, log)

protected:
    void SetSpeed(float value) const;

private:
    float decisionTimer = 0;  // seconds until it may hop for fun
    float stuckTimer = 0;     // seconds of being in somebody's way until it hops
};

/// Goes where the leader of its group goes, and turns to it when both stand.
class QB_MoveToLeader final : public QB_Move {
public:
    /// None: it is free again.
    void SetLeader(Ref<Ravidoduz> newLeader);
    /// To its place beside the leader, from where it stands now.
    void CreatePath();
    Ref<Ravidoduz> Leader() const { return leader; }
    bool IsFollowing() const { return bool(leader); }
    /// It stands beside its leader.
    bool dontMove() const { return path.empty(); }

    bool IsValid() const override { return IsFollowing(); }
    void Init() override { baseSpeed = moveSpeed, path.reserve(Navigation::USUAL_CORNERS); }
    void Enter() override;
    Routine Job() override;
    void DrawDebug(DebugPen& pen) const override;

    float maxSpeed = 6;  // when the leader is twenty metres ahead
    Ref<QB_Emoji> emojiBehaviour;
    FIELDS(maxSpeed, emojiBehaviour)

private:
    void Stand();
    void Walk();
    void OnLeaderPlayEmoji(Ref<Ravidoduz>);

    Ref<Ravidoduz> leader;
    float baseSpeed = 0;
    Vec3 prevLeaderPos{0};
    std::vector<Vec3> path;  // its own: the shared one is for those who choose their way
    bool move = false;
    Vec3 shift{0};  // from the leader to its own place
    int shiftChangeCounter = 0;
    bool shouldPlayEmoji = false;
    float noMotionTimer = 0, noMotionTime = 0;
};

/// Stands for a while, looks about or at those it leads, and may show an emoji.
class QB_Idle final : public RavidoduzBehaviour {
public:
    /// Begins with standing, whatever it was about to do.
    void ForceSet();

    bool IsValid() const override { return condition->pathDone || idleTimer > 0; }
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    RecycledList<Ref<Ravidoduz>> followers;  // while it leads a group
    Ref<QB_Emoji> emojiBehaviour;
    Ref<QB_MoveToLeader> moveToLeaderBehaviour;
    FIELDS(emojiBehaviour, moveToLeaderBehaviour)

private:
    Vec3 DirectionToFollowers() const;
    float idleTimer = 0, emojiTimer = 0;
};

/// Stops for no reason.
class QB_Stupid final : public RavidoduzBehaviour {
public:
    void ForceActivate() { timer = Random::Range(2.0f, 5.0f); }

    bool IsValid() const override { return timer > 0; }
    void OnEnabled() override { StartRoutine(StopNowAndThen()); }
    Routine Job() override;

private:
    Routine StopNowAndThen();
    float timer = 0;
};
