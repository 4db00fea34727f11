#pragma once
// What the player pays for and shares with visitors: a seat, company, and a button to leave.

#include <map>

#include "engine/tween/Tween.h"
#include "game/Actions/GameAction.h"
#include "game/Park/CameraControllerTP.h"
#include "game/Park/Rides/SocialActivityPlace.h"
#include "game/Views/WorldButton.h"

namespace Hearthlings::SocialActivity {

class SocialActivity : public Component {
public:
    /// The player has paid: a seat, and some visitors for the others.
    void Activate(Ref<Ravidoduz> ravidoduz);
    METHODS(Activate)
    /// Seats one; without a place, on the first that is free. False when none is.
    virtual bool TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace);
    /// Lets one go. False when it does not sit here.
    virtual bool TryDeactivate(Ref<Ravidoduz> ravidoduz);
    /// The player gets off.
    virtual void CancelActivity();
    bool IsFreeSocialActivity() const { return settedRavidoduzs.empty(); }

    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<Ref<SocialActivityPlace>> places;  // in the order in which they are taken
    Ref<GameAction> playerMovement, playEmoji, startCompetition;
    std::vector<Ref<Entity>> completeInteractPoints;  // where people get off, in turn
    int minimalActiveNPCCount = 1;
    float shortestStay = 0;  // of visitors who come along, in seconds: nobody gets off in the middle of a lake
    Ref<CameraControllerTP> cameraController;
    float cameraAside = 0;    // from where it looks at the player: 0 from behind, 180 into the face
    float cameraFarther = 1;  // how many times as far away as usual: a large ride is seen whole
    std::string placement;
    std::string analyticsKeyVal, analyticsKey = "qr_meta_activities";
    Ref<AnimationClip> sitClip;  // how everybody sits; may be absent
    Ref<Entity> whileUsed;       // seen and heard while anybody sits here; may be absent
    FIELDS(places, playerMovement, playEmoji, startCompetition, completeInteractPoints, minimalActiveNPCCount,
           shortestStay, cameraController, cameraAside, cameraFarther, placement, analyticsKeyVal, analyticsKey,
           sitClip, whileUsed)

protected:
    /// Whether a player who gets off looks away from it: the camera then goes behind them.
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
    /// The way off takes the place of what nobody can do in a seat.
    void ShowWayOff(bool on);
    Ref<SocialActivityPlace> FindFreePlace() const;

    int nextCompletePoint = 0;
    bool active = false;  // the player sits here
    WorldButton stop{"StopSocialActivity"};
};

/// Once round the island.
class BoatSocialActivity final : public SocialActivity {
public:
    bool TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) override;
    void OnStart() override;

    Ref<Entity> boat;                // itself when empty
    Ref<Entity> splineContainer;     // the way leads smoothly through its children
    float boatMoveDuration = 0.02f;  // of the way, a second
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

/// Eaten at the counter.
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
    std::map<Ref<Ravidoduz>, Ref<Entity>> icecreams;  // who holds which
};

/// Swings as long as anybody sits on it.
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
