#pragma once
// Besides the action button, the player can tap a thing in the world: the paws act on it at once, and the
// view turns towards it.

#include "engine/render/CameraView.h"
#include "engine/ui/Thumbstick.h"
#include "game/Interactions/InteractionCommunicator.h"
#include "game/Player/Controllable.h"

class AutoTargeting final : public Component {
public:
    // Tuned by testers; the component's own fields follow.
    static inline float RotationSens = 1, MaxDistance = 2.8f;
    static inline bool IsFastInteracting = true;  // false: only once the view faces the thing
    static void SetRotationSens(float value);
    static void SetMaxDistance(float value);

    /// Turns the view towards a thing, whatever the sticks do.
    void SetTarget(Ref<Entity> newTarget);
    /// Whether the thing is near and clear enough to be tapped. False without a player.
    static bool IsCanAutoTarget(Ref<Entity> interactable, float maxDistanceMultiplier = 1);
    Ref<Entity> Target() const { return target; }
    /// In this frame the player has tapped a thing, and the paws do something to it.
    static bool HasTapped() { return tappedIn == Time::FrameCount(); }

    /// With the target: the turn has ended; a stick has broken it off.
    Event<Ref<Entity>> onFoucused, onBreak;

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<CameraView> cam;
    Ref<Component> input;  // the sticks' hold on the body; switched off while the view turns
    Ref<InteractableFinder> finder;
    Ref<InteractionCommunicator> communicator;
    Ref<Controllable> controller;
    float rotationSens = 1, externalTargetRotationSense = 0.5f;  // of taps, and of SetTarget
    float stopDeltaAng = 0.05f;                                  // near enough, in hundreds of degrees
    float stopTime = 2;                                          // seconds after which a turn ends in any case
    float maxDist = 2.8f;                                        // that can be tapped, metres
    FIELDS(cam, input, finder, communicator, controller, rotationSens, externalTargetRotationSense, stopDeltaAng,
           stopTime, maxDist)

private:
    /// Why the view turns: to a thing that was tapped or that others name, or after a pet that was set down. The last
    /// only lowers it, until the pet is in the picture.
    enum class Turning { ToTapped, ToGiven, AfterPet };
    void Begin(Ref<Entity> newTarget, Turning why);
    void OnItemTaked(Ref<Item> item);
    /// Whoever sets a pet down sees where it goes: at the player's feet it would be out of the picture.
    void OnItemPutted(Ref<Item> item);
    bool IsTapEnded();
    void Tap();
    void Act();
    void Turn();
    void EndTurn();
    bool IsStickMoved() const;

    static constexpr float SEEN_BELOW = 0.16f;  // the middle of the picture, in hundreds of degrees
    static constexpr float LANDING_SECONDS = 0.7f;
    static inline Ref<AutoTargeting> _instance;
    static inline int64_t tappedIn = -1;  // frame
    Ref<Entity> target, targetObject;     // what it turns to; the marker that lies where the tap has hit
    Turning turning = Turning::ToTapped;
    bool skipThisTap = false, dropButton = false, interacted = false;
    Vec2 startPos{0};  // of the touch, pixels
    float stopTimer = 0;
};
