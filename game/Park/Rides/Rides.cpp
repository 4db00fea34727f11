// What each ride does while somebody sits in it.
#include "game/Park/Rides/SocialActivity.h"

#include "game/Park/Visitors/RavidoduzNPC.h"

namespace Hearthlings::SocialActivity {

REGISTER(Hearthlings::SocialActivity::BoatSocialActivity, Hearthlings::SocialActivity::SocialActivity)
REGISTER(Hearthlings::SocialActivity::IceCreamSocialActivity, Hearthlings::SocialActivity::SocialActivity)
REGISTER(Hearthlings::SocialActivity::SwingSocialActivity, Hearthlings::SocialActivity::SocialActivity)

// ---- the boat ----

void BoatSocialActivity::OnStart() {
    if (!boat) boat = EntityRef();
    std::vector<Vec3> points;
    if (splineContainer)
        for (const Entity* point : splineContainer->Children()) points.push_back(point->Position());
    // With fewer than two points the path stays empty: `PlaceBoat` then leaves the boat alone, but
    // the ride still runs for its time.
    if (points.size() > 1) path = Spline(points);
}

bool BoatSocialActivity::TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) {
    if (!SocialActivity::TryActivate(ravidoduz, socialActivityPlace)) return false;
    const bool isVisitor = dynamic_cast<RavidoduzNPC*>(ravidoduz.Get()) != nullptr;
    // A visitor who boards at 0.4 rides on from there, while the player starts over from 0. A
    // finished ride starts over for both.
    if (!isVisitor || splineProgress >= 1) splineProgress = 0;
    return true;
}

void BoatSocialActivity::OnUpdate() {
    if (IsFreeSocialActivity() || splineProgress >= 1) return;
    // `boatMoveDuration` acts as the share of the path covered each second: 0.05 makes a ride of
    // 20 seconds.
    splineProgress += Time::Delta() * boatMoveDuration;
    if (splineProgress > 1) {
        splineProgress = 1;
        UnseatAll();
        Finished();
    }
    PlaceBoat(false);
}

void BoatSocialActivity::PlaceBoat(bool isInstant) {
    if (path.Length() <= 0) return;
    const float distance = splineProgress * path.Length();
    boat->SetPosition(path.At(distance));
    const Quat wanted = LookRotation(path.Tangent(distance));
    // On the way the boat turns towards the path bit by bit. At the end it must face it at once,
    // as `OnUpdate` no longer goes on turning it.
    boat->SetRotation(isInstant ? wanted
                                : BlendTurnSpherical(boat->Rotation(), wanted, rotationLerpSpeed * Time::Delta()));
}

void BoatSocialActivity::OnFinished() {
    UnseatAll();
    // At 1 `OnUpdate` rests until `TryActivate` starts a new ride.
    splineProgress = 1;
    PlaceBoat(true);
}

// ---- ice cream ----

void IceCreamSocialActivity::Check(ContentCheck& check) const {
    check.Needs(eatIceCreamClip, "eatIceCreamClip");
    check.Needs(iceCream, "iceCream");
}

bool IceCreamSocialActivity::TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) {
    if (!SocialActivity::TryActivate(ravidoduz, socialActivityPlace)) return false;
    if (eatIceCreamClip) ravidoduz->PlayEmoji(eatIceCreamClip, true, true);
    // A second entry would overwrite the first, whose ice cream `TryDeactivate` and `OnDestroyed`
    // could then no longer find. The result is true because the base class has accepted the
    // character already.
    if (icecreams.contains(ravidoduz)) {
        Log::Error(this, "Ravidoduz " + ravidoduz->Name() + " already added to icecreams");
        return true;
    }
    const Ref<Entity> hand = ravidoduz->GetEntity().FindDeep(handBoneName);
    const Ref<Entity> held = iceCream ? Clone(iceCream, hand) : nullptr;
    if (!held) return true;
    held->SetLocalPosition(Vec3(0));
    held->SetLocalRotation(NO_TURN);
    held->SetActive(true);
    icecreams[ravidoduz] = held;
    return true;
}

bool IceCreamSocialActivity::TryDeactivate(Ref<Ravidoduz> ravidoduz) {
    if (const auto found = icecreams.find(ravidoduz); found != icecreams.end()) {
        Destroy(found->second);
        icecreams.erase(found);
    }
    return SocialActivity::TryDeactivate(ravidoduz);
}

void IceCreamSocialActivity::OnDestroyed() {
    // The copies hang on the characters' hands, so they could outlive the ride if they were not
    // destroyed here.
    for (const auto& [who, held] : icecreams) Destroy(held);
    icecreams.clear();
    SocialActivity::OnDestroyed();
}

// ---- the swing ----

bool SwingSocialActivity::TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) {
    if (!SocialActivity::TryActivate(ravidoduz, socialActivityPlace)) return false;
    if (!isMoving && swing) {
        // Set first, because the loop in `Swing` ends while this is false.
        isMoving = true;
        swingRoutine = StartRoutine(Swing());
    }
    return true;
}

bool SwingSocialActivity::TryDeactivate(Ref<Ravidoduz> ravidoduz) {
    if (!SocialActivity::TryDeactivate(ravidoduz)) return false;
    StopWhenEmpty();
    return true;
}

Routine SwingSocialActivity::Swing() {
    // With a `swingAngle` of 30 the targets are 30, -30, 30: the first lap covers 30 degrees,
    // later ones 60. The wait is as long as the tween, so that one lap follows another.
    for (float side = 1; isMoving; side = -side) {
        Tween::TurnLocal(swing, FromEuler(swingDirection * (swingAngle * side)), oneLapTime)
            .With(ease)
            .Then({this, &SwingSocialActivity::StopWhenEmpty});
        AWAIT(Seconds(oneLapTime));
    }
}

void SwingSocialActivity::StopWhenEmpty() {
    if (IsFreeSocialActivity()) StopSwinging(true);
}

void SwingSocialActivity::StopSwinging(bool comesToRest) {
    if (!isMoving) return;
    isMoving = false;
    // The routine goes first, or it could start another lap. The old tweens must stop before the
    // new one begins, which `StopAllOf` would otherwise stop as well.
    swingRoutine.Stop();
    if (!swing) return;
    Tween::StopAllOf(swing.Get());
    // From the far end to the middle is half of a lap's way, hence half its time.
    if (comesToRest)
        Tween::TurnLocal(swing, NO_TURN, oneLapTime * 0.5f).With(ease);
    else
        swing->SetLocalRotation(NO_TURN);
}

}  // namespace Hearthlings::SocialActivity
