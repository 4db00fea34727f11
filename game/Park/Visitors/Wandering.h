#pragma once
// What visitors do when nothing else calls them: choose a point, walk there, stand about, follow somebody.

#include "game/Park/Ravidoduz.h"
#include "game/Park/Visitors/RavidoduzBehaviour.h"

class QB_Emoji;

/// Chooses a free point to walk to.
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
    /// Moves the visitor along `path` for one frame and removes the points that it reaches. False when the path is
    /// empty.
    bool MoveLogic(std::vector<Vec3>& path);
    void Jump();

    float moveSpeed = 2.5f;  // metres a second
    bool log = false;        // logs every step
    FIELDS(moveSpeed, log)

protected:
    void SetSpeed(float value) const;

private:
    float decisionTimer = 0;  // seconds until the visitor may hop for fun
    float stuckTimer = 0;     // seconds of being blocked after which it hops
};

/// Follows the leader of its group, and turns to the leader when both stand.
class QB_MoveToLeader final : public QB_Move {
public:
    /// Null: the visitor follows nobody any more.
    void SetLeader(Ref<Ravidoduz> newLeader);
    /// Finds the way from where the visitor stands now to its place beside the leader.
    void CreatePath();
    Ref<Ravidoduz> Leader() const { return leader; }
    bool IsFollowing() const { return bool(leader); }
    /// Whether it stands beside its leader.
    bool dontMove() const { return path.empty(); }

    bool IsValid() const override { return IsFollowing(); }
    void Init() override { baseSpeed = moveSpeed, path.reserve(Navigation::USUAL_CORNERS); }
    void Enter() override;
    Routine Job() override;
    void DrawDebug(DebugPen& pen) const override;

    float maxSpeed = 6;  // metres a second, reached when the leader is twenty metres ahead
    Ref<QB_Emoji> emojiBehaviour;
    FIELDS(maxSpeed, emojiBehaviour)

private:
    void Stand();
    void Walk();
    void OnLeaderPlayEmoji(Ref<Ravidoduz>);

    Ref<Ravidoduz> leader;
    float baseSpeed = 0;
    Vec3 prevLeaderPos{0};
    std::vector<Vec3> path;  // not `condition->path`, which belongs to behaviours that choose their own goal
    bool move = false;
    Vec3 shift{0};  // from the leader to this visitor's place
    int shiftChangeCounter = 0;
    bool shouldPlayEmoji = false;
    float noMotionTimer = 0, noMotionTime = 0;
};

/// The visitor stands for a while and looks about, or at its followers. It may show an emoji.
class QB_Idle final : public RavidoduzBehaviour {
public:
    /// Makes the visitor stand now, whatever it was about to do.
    void ForceSet();

    bool IsValid() const override { return condition->pathDone || idleTimer > 0; }
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    RecycledList<Ref<Ravidoduz>> followers;  // filled while the visitor leads a group
    Ref<QB_Emoji> emojiBehaviour;
    Ref<QB_MoveToLeader> moveToLeaderBehaviour;
    FIELDS(emojiBehaviour, moveToLeaderBehaviour)

private:
    Vec3 DirectionToFollowers() const;
    float idleTimer = 0, emojiTimer = 0;
};

/// The visitor stops now and then for no reason.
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
