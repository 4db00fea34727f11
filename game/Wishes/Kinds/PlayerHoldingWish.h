#pragma once
#include "game/Player/FirstPersonController.h"
#include "game/Wishes/WishBehaviour.h"

/// A wish that holds the player in front of the pet while the player's paws feed, brush or knead it. Pushing a
/// thumbstick for a second breaks it off.
class PlayerHoldingWish : public WishBehaviour {
public:
    void OnDestroyed() override;
    /// Whether the player is being held now.
    bool HoldsPlayer() const { return watching.Running(); }

protected:
    struct Stand {
        Vec3 position{0};  // of the player's feet; only x and z are used
        Vec3 look = FORWARD;
        float eyeHeight = 1;  // above the feet
        float tilt = 0;       // down, degrees
    };
    void HoldPlayer(Stand stand);
    /// Lets the player go. May be called more than once.
    virtual void ReleasePlayer();

    /// Where the player should stand: `distance` metres from the pet, on the side where the player is now unless a wall
    /// is there.
    Stand Before(float distance) const;

private:
    /// The direction nearest to `away` in which the pet has that much room before it, down to the player's feet.
    Vec3 FreeSide(Vec3 away, float distance, float feetHeight) const;
    Routine WatchPlayer();
    static constexpr float SECONDS_TO_LEAVE = 1;
    static constexpr float PLAYER_RADIUS = 0.3f;  // metres
    /// False when something else has taken control of the player since, as when a kitten is born beside them.
    bool HasPlayer() const { return player && player->LocksMade() == lockOfMine; }
    Ref<FirstPersonController> player;
    int lockOfMine = 0;
    RoutineHandle watching;
};
