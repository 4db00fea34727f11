#pragma once
#include "game/Playground/RaceWishSettings.h"
#include "game/Wishes/WishBehaviour.h"

/// Runs a lap against another pet. The first one waits at the flag; the second one is brought, and
/// nobody hears of its part.
class PetRaceWishBehaviour final : public WishBehaviour, public IRacer {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    bool IsValid(PetBehaviourCondition& blackboard) override;
    Routine WaitAtPoint() override;
    Routine WishJob() override;
    void OnAnimatorMoveCallback() override;
    bool CanTakeAsItem() override { return slave; }
    void StartNow(Ref<Waypoints> line) override;

    Ref<AnimationsContainer> jumpAnim;  // over hurdles; `anim` is its run
    float speed = 1;                    // of the clip's own way
    bool slave = false;                 // the second one
    FIELDS(jumpAnim, speed, slave)

protected:
    void GiveBack() override { scaleXZ = scaleY = 1; }

private:
    static constexpr float LONGEST_LAP = 60;  // seconds; a pet that is stuck gives up
    static constexpr float RUN_UP = 0.15f;    // metres behind the point before a hurdle
    Routine Jump(Ref<JumpParameters> hurdle);
    Ref<Waypoints> waypoints;
    Vec3 targetDir{0};
    bool wait = true;  // for the start
};
