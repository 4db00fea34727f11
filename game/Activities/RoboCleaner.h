#pragma once
#include "engine/physics/CharacterBody.h"
#include "game/Activities/OwnedThing.h"
#include "game/Scenes/Movers.h"
#include "game/Scenes/TriggerEventsReceiver.h"
#include "game/Toys/Track.h"

class Character;
class Wish;
class WishBehaviour;

/// A pet's wish to ride on the cleaner, as the cleaner knows it.
class IRideWish {
public:
    virtual ~IRideWish() = default;
    /// The player has put the pet onto the cleaner already.
    virtual void SetOnCleaner() = 0;
    virtual void StopWish() = 0;
    virtual bool IsRiding() const = 0;
};

/// A robot vacuum cleaner that drives along its track and sucks up what lies there. A pet can run after it and jump on,
/// or the player puts one on it.
class RoboCleaner final : public OwnedThing {
public:
    bool CanApply(Ref<Item> item) override;
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// Where a pet sits; goes with it.
    Ref<Entity> Place() const { return placePoint ? placePoint : EntityRef(); }

    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<CharacterBody> controller;
    float speed = 1;  // metres a second
    std::vector<Ref<Rotate>> brushes;
    Ref<TriggerEventsReceiver> sweep;  // what comes into its reach is sucked up
    Ref<Entity> dust;                  // is sucked in while it drives; may be absent
    Ref<Entity> cleaningPath;          // its track; the last point is its home
    Ref<Entity> placePoint;
    Ref<Wish> wishTemplate;                                                 // of the pet that rides
    Ref<AudioClip> activeSoundId = AudioClip::Named("vacuumcleaner_loop");  // while it drives
    FIELDS(controller, speed, brushes, sweep, dust, cleaningPath, placePoint, wishTemplate, activeSoundId)
    void Check(ContentCheck& check) const override;

protected:
    Terms GetTerms() const override { return {"RoboCleanerActive", "RoboCleanerMenu", "robocleaner", "robocleaner"}; }

private:
    void Activate(bool findPet);
    void State(bool on);
    void PutOn(Ref<Item> item, Ref<IItemHolder> holder);
    Ref<Character> NearestPet() const;
    void StopRide();
    void SuckUp(Ref<Collider> found);

    PathDrive drive;
    Quat homeRot = NO_TURN;
    bool cleaning = false;
    float gravity = 0;
    int soundID = -1;
    Ref<WishBehaviour> currentPet;  // the wish of the pet that rides
};
