#pragma once
// One thing that a visitor of the park can do. To start it, other code sets one of its fields, which makes it possible;
// the visitor then chooses it by itself.

#include "engine/navigation/Navigation.h"
#include "game/PointsOfInterest/PointOfInterest.h"
#include "game/States/BehaviourMachine.h"

class RavidoduzNPC;

class RavidoduzBehaviour : public BehaviourState {
public:
    /// What all behaviours of one visitor share.
    struct Condition {
        Ref<RavidoduzNPC> owner;
        Ref<Entity> ownerTransform;
        Ref<PointOfInterest> targetPoint;  // reserved for this visitor
        std::vector<Vec3> path;            // the next point stands first
        bool pathDone = false;             // the visitor has just reached the end of a walk

        void FreeTargetPoint();
        /// Finds the way to the same goal from where the visitor stands now, after it was moved or did something else.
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
    /// Direction along the ground, of length 1; zero when the visitor is at the point.
    Vec3 DirectionTo(Vec3 point) const;

    std::shared_ptr<Condition> condition;
};

/// How visitors find their way.
struct VisitorWay {
    static constexpr const char* AGENT = "Humanoid";
    /// Finds a way, without the starting point. When there is none, returns false and leaves `way` empty.
    static bool Find(Vec3 from, Vec3 to, std::vector<Vec3>& way);
    /// Finds the nearest ground. False when there is none within five metres.
    static bool Ground(Vec3 point, Vec3& found);
};
