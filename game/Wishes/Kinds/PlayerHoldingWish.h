#pragma once
#include "game/Player/FirstPersonController.h"
#include "game/Wishes/WishBehaviour.h"

/// A wish that keeps the player before the pet while its paws work. Pushing a thumbstick for a second
/// breaks it off.
class PlayerHoldingWish : public WishBehaviour {
public:
    void OnDestroyed() override;
    /// The paws are at work.
    bool HoldsPlayer() const { return watching.Running(); }

protected:
    struct Stand {
        Vec3 position{0};  // of the player's feet; the height is kept
        Vec3 look = FORWARD;
        float eyeHeight = 1;  // above the feet
        float tilt = 0;       // down, degrees
    };
    void HoldPlayer(Stand stand);
    /// As often as you like.
    virtual void ReleasePlayer();

    /// The player's place, that far from the pet on the side where it is now, unless a wall is there.
    Stand Before(float distance) const;

private:
    /// The direction nearest to `away` in which the pet has that much room before it, down to the player's feet.
    Vec3 FreeSide(Vec3 away, float distance, float feetHeight) const;
    Routine WatchPlayer();
    static constexpr float SECONDS_TO_LEAVE = 1;
    static constexpr float PLAYER_RADIUS = 0.3f;  // metres
    /// Nobody else leads the player meanwhile, as when a kitten is born beside them.
    bool HasPlayer() const { return player && player->LocksMade() == lockOfMine; }
    Ref<FirstPersonController> player;
    int lockOfMine = 0;
    RoutineHandle watching;
};
