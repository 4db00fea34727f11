#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/tween/Spline.h"
#include "engine/tween/Tween.h"
#include "game/Activities/BorrowedPet.h"
#include "game/Activities/RewardActivity.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"

/// Goes once round its track, with the player in the cab and a pet behind, or with a pet that is put on it.
class Train final : public RewardActivity {
public:
    bool Active() const override { return Enabled() && !running; }
    void Run();
    /// A cloud from the chimney, and the whistle.
    void Smoke();
    METHODS(Run, Smoke)

    void OnStart() override;
    void OnDisabled() override;

    // Set in the scene.
    float speed = 1.5f;                                                  // metres a second
    Ref<Entity> spline;                                                  // its track, a ring
    Curve acceleration{{{0, 0.2f}, {0.15f, 1}, {0.85f, 1}, {1, 0.2f}}};  // share of its speed, over the way
    Ref<Entity> placePoint;                                              // the player's seat
    Ref<Entity> petPlacePoint, passangerPoint;  // of a pet that is put on it, and of one that comes along
    Ref<Entity> exitPoint;                      // where the player gets off
    Ref<AnimationsContainer> passAnim;
    Ref<PlayAnimationBehaviour> onTrainBehaviour;  // lent to a pet that is put on it
    std::vector<Ref<Entity>> carriages, wheels;    // front to back; all that turn
    Ref<Entity> smoke;
    Ref<AudioClip> beepSoud, trainStart, trainLoop, trainStop;
    FIELDS(speed, spline, acceleration, placePoint, petPlacePoint, passangerPoint, exitPoint, passAnim,
           onTrainBehaviour, carriages, wheels, smoke, beepSoud, trainStart, trainLoop, trainStop)
    void Check(ContentCheck& check) const override;

protected:
    void OnActivate(Ref<Item> item, Ref<IItemHolder> holder) override;

private:
    Routine Ride();
    void Place(const Spline& track, float way, float gone);
    void SeatPlayer();
    void SeatPet(Ref<Item> item, Ref<IItemHolder> holder);
    /// Lets the pet jump from its seat to the ground in front of it.
    Routine HopOff();
    void LetPetOff();
    void GetOff();

    bool running = false;
    std::vector<float> displaces;  // of each carriage behind the one before it, metres
    Ref<Item> currPet;
    bool isPlayerAboard = false;
    BorrowedPet passanger;
    int loopSound = -1;
    RoutineHandle riding, smoking;
};
