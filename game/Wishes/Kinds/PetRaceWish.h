#pragma once
#include "game/Playground/RaceWishSettings.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet runs a lap against another pet. The first pet waits at the flag, and the player brings the second. The
/// second has this behaviour, too, but as a silent wish without a card.
class PetRaceWishBehaviour final : public WishBehaviour, public IRacer {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    bool IsValid(PetBehaviourCondition& blackboard) override;
    Routine WaitAtPoint() override;
    Routine WishJob() override;
    void OnAnimatorMoveCallback() override;
    bool CanTakeAsItem() override { return slave; }
    void StartNow(Ref<Waypoints> line) override;

    Ref<AnimationsContainer> jumpAnim;  // the leap over a hurdle; `anim` is the run
    float speed = 1;                    // factor for how far the clip moves the pet
    bool slave = false;                 // true for the second pet
    FIELDS(jumpAnim, speed, slave)

protected:
    void GiveBack() override { scaleXZ = scaleY = 1; }

private:
    static constexpr float LONGEST_LAP = 60;  // seconds; ends the race for a pet that is stuck
    static constexpr float RUN_UP = 0.15f;    // metres behind the point before a hurdle
    Routine Jump(Ref<JumpParameters> hurdle);
    Ref<Waypoints> waypoints;
    Vec3 targetDir{0};
    bool wait = true;  // until the start
};
