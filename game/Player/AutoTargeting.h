#pragma once
// Lets the player tap a thing in the world instead of pressing the action button: the paws act on the thing at once,
// and the view turns towards it.

#include "engine/input/PointerQueue.h"
#include "engine/render/CameraView.h"
#include "game/Interactions/InteractionCommunicator.h"
#include "game/Player/Controllable.h"

class AutoTargeting final : public Component {
public:
    // Tuned by testers. SetRotationSens() and SetMaxDistance() also change the component's fields.
    static inline float RotationSens = 1, MaxDistance = 2.8f;
    static inline bool IsFastInteracting = true;  // false: the paws wait until the view faces the thing
    static void SetRotationSens(float value);
    static void SetMaxDistance(float value);

    /// Turns the view towards a thing. Unlike after a tap, the sticks do not break this off.
    void SetTarget(Ref<Entity> newTarget);
    /// Whether the thing is near and clear enough to be tapped. False without a player.
    static bool IsCanAutoTarget(Ref<Entity> interactable, float maxDistanceMultiplier = 1);
    Ref<Entity> Target() const { return target; }
    /// Whether the player has just tapped a thing on which the paws act; also during a double click.
    static bool HasTapped() { return _instance && Time::RealNow() < _instance->tappedIn + PointerQueue::DOUBLE_CLICK; }

    /// Raised with the target: when the turn has ended, and when the player has broken it off with a stick.
    Event<Ref<Entity>> onFoucused, onBreak;

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<CameraView> cam;
    Ref<Component> input;  // the component that steers the body by the sticks; off while the view turns
    Ref<InteractableFinder> finder;
    Ref<InteractionCommunicator> communicator;
    Ref<Controllable> controller;  // empty: the view stays as it is
    // How fast the view turns after a tap, and after SetTarget().
    float rotationSens = 1, externalTargetRotationSense = 0.5f;
    float stopDeltaAng = 0.05f;  // the turn ends this near to the target; in hundreds of degrees
    float stopTime = 2;          // seconds after which a turn ends in any case
    float maxDist = 2.8f;        // metres within which things can be tapped
    FIELDS(cam, input, finder, communicator, controller, rotationSens, externalTargetRotationSense, stopDeltaAng,
           stopTime, maxDist)

private:
    /// Why the view turns: to a thing that was tapped, to one that was given to SetTarget(), or after a pet that the
    /// player has set down. AfterPet only looks down until the pet is in the picture, and is followed by Back.
    enum class Turning { ToTapped, ToGiven, AfterPet, Back };
    void Begin(Ref<Entity> newTarget, Turning why);
    void OnItemTaked(Ref<Item> item);
    /// Glances down after a pet that was set down, because at the player's feet it is out of the picture.
    void OnItemPutted(Ref<Item> item);
    bool IsTapEnded();
    void Tap();
    void Act();
    void Turn();
    void EndTurn();

    // How far below the middle of the picture the pet may be; in hundreds of degrees.
    static constexpr float SEEN_BELOW = 0.16f;
    static constexpr float GLANCE_SECONDS = 1;
    static inline Ref<AutoTargeting> _instance;
    Ref<Entity> target, targetObject;  // what the view turns to; a marker at the point that the tap has hit
    Turning turning = Turning::ToTapped;
    Vec3 viewBefore{0};  // the direction to which Back returns
    bool skipThisTap = false, dropButton = false, interacted = false;
    Vec2 startPos{0};  // of the touch, pixels
    float stopTimer = 0;
    double tappedIn = -1;  // real seconds
};
