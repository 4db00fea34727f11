#pragma once
#include "game/Markers/AnimationPointerView.h"
#include "game/Markers/Tutorial.h"
#include "game/Wishes/WishBehaviour.h"

/// Shows the player how to fulfil one kind of wish. It serves one running wish at a time. It points at things only
/// while it is the current tutorial, but always follows the steps. By default the steps are those on the wish's card.
class WishTutorial : public Tutorial {
public:
    bool IsValid() const override { return wish.WasSet(); }
    void Stop() override;
    bool IsStepDone(int step) override;
    /// Finds what to point at: "Pet" is the pet with the wish, any other id is the name of an entity.
    Ref<Entity> GetTarget(const std::string& id) override;
    /// The ids that `GetTarget` of this class knows beside "Pet". Empty: the names of the `TutorialElement`s.
    virtual std::vector<std::string> OwnTargets() const { return {}; }

    void SetCurrentTutorial(bool isCurrent);
    bool IsCurrentTutorial() const { return isCurrentTutorial; }
    void UnpointAllObjects(bool immediate);
    void PointCurrentObject();
    /// What the paw points at now, even if that is behind a wall. Null while this tutorial does not point.
    Ref<Entity> PointedObject() const { return pointedObject; }

    /// Raised when the player has reached a further step.
    Event<Ref<WishTutorial>> OnNextStep;

    Ref<WishBehaviour> wish;  // the wish that it serves now
    std::string id;           // id of the kind of wish
    double beganIn = 0;       // seconds: when it began to serve that wish

    // Set in the scene.
    std::vector<std::string> takeSprites;  // pictures of its pointers; empty: the paw
    FIELDS(takeSprites)

protected:
    bool IsPointing() const override { return isCurrentTutorial; }
    void GoTo(int step) override;

private:
    bool isCurrentTutorial = false;
    Ref<AnimationPointerView> lastMarker;
};
