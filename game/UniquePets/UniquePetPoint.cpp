/*
 * Offers single special cats at places in the scene, and lets a group show one of its places at a
 * time. UniquePetPoint::Initialize must run before Spawn, since it clears isActive and finds the
 * player that Spawn passes to the audio. Tapping or entering a place leads through TryBuy to the
 * product with the same iapName. RandomPetPoint draws a place by weight among those that have a
 * cat; after a purchase OnBought makes it close the place, wait and draw again.
 */
#include "game/UniquePets/UniquePetPoint.h"

#include <algorithm>

#include "engine/physics/CharacterBody.h"
#include "engine/physics/Collider.h"
#include "game/Common/SceneObject.h"
#include "game/Common/Utils.h"
#include "game/Hud/PlayerDamageVFX.h"
#include "game/UniquePets/IapUniquePet.h"
#include "services/master/analytics/Analytics.h"

REGISTER(UniquePetConfig)
REGISTER(UniquePetPointConfig)
REGISTER(UniquePetPoint, InterfaceApplyItem)
REGISTER(RandomPetPoint)

void UniquePetConfig::Check(ContentCheck& check) const {
    check.Needs(dummy, "dummy");
    check.That(!iapName.empty() && !skinId.empty(), "iapName and skinId are needed");
}

// ---- one place ----

void FitZone(const Entity& place, float radius) {
    constexpr float LEAST = 0.1f;                                                  // metres
    const Ref<CharacterBody> player = SceneObject::Find<CharacterBody>("Player");  // touches it with the side
    // For a radius of 1 and a player of 0.3 the box is 2 * 0.7 = 1.4 wide. At radius 0.2 the
    // difference would be negative, so LEAST makes it 0.2 wide. The height stays as it was.
    const float width = 2 * std::max(radius - (player ? player->Radius() : 0), LEAST);
    if (const Ref<BoxCollider> zone = place.Get<BoxCollider>())
        zone->SetBox(zone->Center(), {width, zone->Size().y, width});
}

void UniquePetPoint::Initialize() {
    FitZone(GetEntity(), pointConfig->interactionRadius + additionalInteractionRadius);
    if (highlight) highlight->SetLocalScale(Vec3(2 * (pointConfig->viewRadius + additionalViewRadius)));
    player = SceneObject::Find<Entity>("Player");
    isActive = false;
    RefreshActivity();
}

void UniquePetPoint::Spawn(const Ref<UniquePetConfig>& petConfig) {
    if (dummy) Destroy(dummy);
    currentPetConfig = petConfig;
    dummy = Clone(petConfig->dummy, dummyParent ? dummyParent : EntityRef());
    isActive = true;
    RefreshActivity();
    if (audioController)
        audioController->Initialize([self = Ref<UniquePetPoint>(this)] { return self ? self->GetCurrentSkinId() : ""; },
                                    player, pointConfig->soundRadius);
}

void UniquePetPoint::BoughtHandler() {
    if (dummy) Destroy(dummy);
    isActive = false;
    RefreshActivity();
    if (audioController) audioController->Unsubscribe();
    currentPetConfig = nullptr;
    // Comes last: OnPointBought checks whether the place is still active, and would otherwise keep
    // it as the current one.
    OnBought();
}

void UniquePetPoint::SetEnabled(bool value) {
    isEnabled = value;
    RefreshActivity();
}

std::string UniquePetPoint::price() const {
    const Ref<IapUniquePet> product = currentPetConfig ? IapUniquePet::Find(currentPetConfig->iapName) : nullptr;
    return product ? product->Price() : "";
}

void UniquePetPoint::TryBuy() {
    if (pointConfig->isDevelopMode) {
        if (const Ref<PlayerDamageVFX> effect = Scenes::Find<PlayerDamageVFX>()) effect->Show();
        return;
    }
    if (!currentPetConfig) return;
    if (const Ref<IapUniquePet> product = IapUniquePet::Find(currentPetConfig->iapName)) return product->BuyFromScene();
    MyDebug::LogError("Iap name " + currentPetConfig->iapName + " is not found", this);
}

void UniquePetPoint::Tell(const char* how) const {
    Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "meta_activities",
                                          {{how, Node(GetCurrentSkinId())}});
}

void UniquePetPoint::OnInteract(IInteractAbility&) {
    TryBuy();
    Tell("meme_scene_tap_action");
}

void UniquePetPoint::OnTriggerEnter(Collider& other) {
    if (!player || other.EntityRef() != player) return;
    TryBuy();
    Tell("meme_scene_zone_trigger");
}

// ---- a group of them ----

void RandomPetPoint::Initialize() {
    for (const Ref<UniquePetPoint>& point : points) point->OnBought.Add(this, &RandomPetPoint::OnPointBought);
}

void RandomPetPoint::OnDestroyed() {
    for (const Ref<UniquePetPoint>& point : points)
        if (point) point->OnBought.RemoveAll(this, &RandomPetPoint::OnPointBought);
}

void RandomPetPoint::SetEnabled(bool value) {
    if (isEnabled == value) return;
    isEnabled = value;
    if (value) return Randomize();
    // A choice still waiting from the last purchase would otherwise open a place in a disabled
    // group.
    randomizeRoutine.Stop();
    DisableCurrentPoint();
}

void RandomPetPoint::Randomize() {
    if (!isEnabled) return;
    randomizeRoutine.Stop();
    RandomizeInternal();
}

void RandomPetPoint::RandomizeInternal() {
    std::vector<Ref<UniquePetPoint>> withPet;
    for (const Ref<UniquePetPoint>& point : points)
        if (point->IsActive()) withPet.push_back(point);
    // A single cat needs no draw and is enabled directly below, whatever its weight.
    if (withPet.size() > 1) return EnableRandomPoint();
    DisableCurrentPoint();
    if (!withPet.empty()) EnablePoint(withPet.front());
}

bool RandomPetPoint::IsSamePointEnabled(const UniquePetPoint& other) const {
    // Compares cats, not places: the other group may show the same cat at a place of its own.
    return currentPoint && currentPoint->IsEnabled() && currentPoint->GetCurrentSkinId() == other.GetCurrentSkinId();
}

bool RandomPetPoint::IsPointAvailable(const Ref<UniquePetPoint>& point) const {
    // The own current place stays in the draw and may win again; one enabled by somebody else does
    // not.
    return point->IsActive() && (!point->IsEnabled() || point == currentPoint) &&
           !(otherPoint && otherPoint->IsSamePointEnabled(*point));
}

void RandomPetPoint::EnableRandomPoint() {
    int sum = 0;
    for (const Ref<UniquePetPoint>& point : points)
        if (IsPointAvailable(point)) sum += point->Weight();
    if (sum == 0) return DisableCurrentPoint();
    // With weights 1, 3, 2 the sum is 6. A draw of 3 becomes 2, then -1, so the second place is
    // taken; 4 would reach the third. Both loops must use the same test, or sum and subtraction
    // would not match. A weight of 0 is never drawn.
    int drawn = Random::Range(0, sum);
    for (const Ref<UniquePetPoint>& point : points) {
        if (!IsPointAvailable(point)) continue;
        drawn -= point->Weight();
        if (drawn < 0) return EnablePoint(point);
    }
}

void RandomPetPoint::EnablePoint(const Ref<UniquePetPoint>& point) {
    if (point == currentPoint && point->IsEnabled()) return;
    if (currentPoint) currentPoint->SetEnabled(false);
    currentPoint = point;
    currentPoint->SetEnabled(true);
    RefreshDecorations();
}

void RandomPetPoint::DisableCurrentPoint() {
    if (currentPoint) currentPoint->SetEnabled(false);
    currentPoint = nullptr;
    RefreshDecorations();
}

void RandomPetPoint::RefreshDecorations() {
    // Depends on any place having a cat, not on which one is enabled, so decorations stay during
    // the wait after a purchase if other cats are left.
    const bool hasPet =
        std::any_of(points.begin(), points.end(), [](const Ref<UniquePetPoint>& point) { return point->IsActive(); });
    for (const Ref<Entity>& decoration : decorations)
        if (decoration) decoration->SetActive(hasPet);
}

void RandomPetPoint::OnPointBought() {
    // Seconds before another place is chosen, so that the player first looks at the new pet.
    constexpr double SECONDS_ALONE = 3;
    // Every point of the group reports here. A purchase at another place leaves the current one
    // alone.
    if (currentPoint && currentPoint->IsActive()) return;  // a place that is not active now has lost its cat
    DisableCurrentPoint();
    if (!isEnabled) return;
    // A second purchase within the three seconds starts the wait anew.
    randomizeRoutine.Stop();
    randomizeRoutine = CallLater(this, SECONDS_ALONE, {this, &RandomPetPoint::RandomizeInternal});
}
