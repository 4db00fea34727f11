#pragma once
#include "game/Markers/AnimationPointerView.h"
#include "game/Markers/Tutorial.h"
#include "game/Wishes/WishBehaviour.h"

/// Leads the player through one kind of wish. It belongs to one running wish at a time and points only while it is the
/// current one; its steps are counted all the same. By default they are those that the wish's card ticks.
class WishTutorial : public Tutorial {
public:
    bool IsValid() const override { return wish.WasSet(); }
    void Stop() override;
    bool IsStepDone(int step) override;
    /// "Pet" is whoever wishes it, everything else an entity that is called so.
    Ref<Entity> GetTarget(const std::string& id) override;
    /// What this kind of lesson finds beside "Pet"; empty: the TutorialElements.
    virtual std::vector<std::string> OwnTargets() const { return {}; }

    void SetCurrentTutorial(bool isCurrent);
    bool IsCurrentTutorial() const { return isCurrentTutorial; }
    void UnpointAllObjects(bool immediate);
    void PointCurrentObject();
    /// What the player is pointed at now, also behind a wall; none while this tutorial does not point.
    Ref<Entity> PointedObject() const { return pointedObject; }

    /// It has come further than before.
    Event<Ref<WishTutorial>> OnNextStep;

    Ref<WishBehaviour> wish;  // that it serves now
    std::string id;           // the wish's kind

    // Set in the scene.
    std::vector<std::string> takeSprites;  // of its pointers; the paw's own when empty
    FIELDS(takeSprites)

protected:
    bool IsPointing() const override { return isCurrentTutorial; }
    void GoTo(int step) override;

private:
    bool isCurrentTutorial = false;
    Ref<AnimationPointerView> lastMarker;
};
