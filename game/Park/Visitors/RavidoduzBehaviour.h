#pragma once
// One thing that a visitor of the park can do. Others never call it:
// they set one of its fields, and it takes over by itself.

#include "engine/navigation/Navigation.h"
#include "game/PointsOfInterest/PointOfInterest.h"
#include "game/States/BehaviourMachine.h"

class RavidoduzNPC;

class RavidoduzBehaviour : public BehaviourState {
public:
    /// What all behaviours of one visitor know together.
    struct Condition {
        Ref<RavidoduzNPC> owner;
        Ref<Entity> ownerTransform;
        Ref<PointOfInterest> targetPoint;  // taken by this visitor
        std::vector<Vec3> path;            // the next point stands first
        bool pathDone = false;             // a walk has come to its end

        void FreeTargetPoint();
        /// Leads to the same place from where the visitor stands now: it has been elsewhere, or was put there.
        void FindWayAnew();
    };

    virtual int priority() const { return _priority; }
    virtual bool IsValid() const { return true; }
    void SetCondition(std::shared_ptr<Condition> newCondition) { condition = std::move(newCondition); }
    /// For the debug view.
    virtual void DrawDebug(DebugPen&) const {}

    int _priority = 0;
    FIELDS(_priority)

protected:
    Entity& Body() const { return *condition->ownerTransform; }
    /// Turns the body towards a direction, as far as it goes in this frame.
    void TurnTo(Vec3 direction, float speed) const;
    /// Level and of length 1; none when both are the same place.
    Vec3 DirectionTo(Vec3 point) const;

    std::shared_ptr<Condition> condition;
};

/// How visitors find their way.
struct VisitorWay {
    static constexpr const char* AGENT = "Humanoid";
    /// Without the point where the walker stands. False when there is none; the way is empty then.
    static bool Find(Vec3 from, Vec3 to, std::vector<Vec3>& way);
    /// The nearest ground, or none within five metres.
    static bool Ground(Vec3 point, Vec3& found);
};
