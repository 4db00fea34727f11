#pragma once
// A ride that the player pays for and shares with visitors. It has seats and a button to leave.

#include <map>

#include "engine/tween/Tween.h"
#include "game/Actions/GameAction.h"
#include "game/Park/CameraControllerTP.h"
#include "game/Park/Rides/SocialActivityPlace.h"
#include "game/Views/WorldButton.h"

namespace Hearthlings::SocialActivity {

class SocialActivity : public Component {
public:
    /// To be called when the player has paid. Seats the player and invites some visitors to the other seats.
    void Activate(Ref<Ravidoduz> ravidoduz);
    METHODS(Activate)
    /// Seats a character on the given place, or on the first free one if that is null. False when no place is free.
    virtual bool TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace);
    /// Lets a character go. False when it does not sit here.
    virtual bool TryDeactivate(Ref<Ravidoduz> ravidoduz);
    /// The player gets off.
    virtual void CancelActivity();
    bool IsFreeSocialActivity() const { return settedRavidoduzs.empty(); }

    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<Ref<SocialActivityPlace>> places;  // in the order in which they are taken
    Ref<GameAction> playerMovement, playEmoji, startCompetition;
    std::vector<Ref<Entity>> completeInteractPoints;  // where characters are put when they get off, in turn
    int minimalActiveNPCCount = 1;
    // Seconds that visitors stay at least, so that nobody leaves the boat in the middle of the lake.
    float shortestStay = 0;
    Ref<CameraControllerTP> cameraController;
    float cameraAside = 0;    // degrees; from where the camera looks at the player: 0 from behind, 180 from the front
    float cameraFarther = 1;  // times the camera's usual distance, so that a large ride fits into the picture
    std::string placement;
    std::string analyticsKeyVal, analyticsKey = "qr_meta_activities";
    Ref<AnimationClip> sitClip;  // pose of everybody who sits here; may be absent
    Ref<Entity> whileUsed;       // switched on while anybody sits here; may be absent
    FIELDS(places, playerMovement, playEmoji, startCompetition, completeInteractPoints, minimalActiveNPCCount,
           shortestStay, cameraController, cameraAside, cameraFarther, placement, analyticsKeyVal, analyticsKey,
           sitClip, whileUsed)

protected:
    /// Whether the player looks away from the ride after getting off. The camera then moves behind the player.
    virtual bool turnTheCharacterAwayFromActivity() const { return false; }
    virtual void OnUpdate() {}
    virtual void OnFinished() {}
    void Finished();
    void UnseatAll();
    bool Sits(const Ref<Ravidoduz>& who) const;

    struct Seated {
        Ref<Ravidoduz> who;
        Ref<SocialActivityPlace> place;
    };
    std::vector<Seated> settedRavidoduzs;

private:
    void Recruit();
    void Activated();
    void Finalize();
    void Forbid(bool on);
    /// Shows the button to get off instead of those for walking, jumping and emojis, which are forbidden in a seat.
    void ShowWayOff(bool on);
    Ref<SocialActivityPlace> FindFreePlace() const;

    int nextCompletePoint = 0;
    bool active = false;  // the player sits here
    WorldButton stop{"StopSocialActivity"};
};

/// The boat takes its passengers once round the island.
class BoatSocialActivity final : public SocialActivity {
public:
    bool TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) override;
    void OnStart() override;

    Ref<Entity> boat;                // when empty: the entity of this component
    Ref<Entity> splineContainer;     // the way leads smoothly through its children
    float boatMoveDuration = 0.02f;  // share of the way that it covers in a second
    float rotationLerpSpeed = 0.1f;  // how softly it turns into the way
    FIELDS(boat, splineContainer, boatMoveDuration, rotationLerpSpeed)

protected:
    bool turnTheCharacterAwayFromActivity() const override { return true; }
    void OnUpdate() override;
    void OnFinished() override;

private:
    void PlaceBoat(bool isInstant);
    float splineProgress = 1;  // 1: it lies at the pier
    Spline path;
};

/// Everybody at the counter eats an ice cream.
class IceCreamSocialActivity final : public SocialActivity {
public:
    bool TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) override;
    bool TryDeactivate(Ref<Ravidoduz> ravidoduz) override;
    void OnDestroyed() override;

    Ref<AnimationClip> eatIceCreamClip;
    Ref<Entity> iceCream;  // a template
    std::string handBoneName = "HandR";
    FIELDS(eatIceCreamClip, iceCream, handBoneName)
    void Check(ContentCheck& check) const override;

private:
    std::map<Ref<Ravidoduz>, Ref<Entity>> icecreams;  // the ice cream in each character's hand
};

/// The swing moves as long as anybody sits on it.
class SwingSocialActivity final : public SocialActivity {
public:
    bool TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) override;
    bool TryDeactivate(Ref<Ravidoduz> ravidoduz) override;
    void OnDisabled() override { StopSwinging(false); }

    Ref<Entity> swing;
    Vec3 swingDirection{1, 0, 0};
    float swingAngle = 65;    // degrees to each side
    float oneLapTime = 1.5f;  // seconds from one side to the other
    Ease ease = Ease::Linear;
    FIELDS(swing, swingDirection, swingAngle, oneLapTime, ease)

protected:
    bool turnTheCharacterAwayFromActivity() const override { return true; }
    void OnFinished() override { StopWhenEmpty(); }

private:
    Routine Swing();
    void StopWhenEmpty();
    void StopSwinging(bool comesToRest);
    RoutineHandle swingRoutine;
    bool isMoving = false;
};

}  // namespace Hearthlings::SocialActivity
