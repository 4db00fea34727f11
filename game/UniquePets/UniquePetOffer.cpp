/*
 * Runs a telephone that offers the pack of all special cats, from its ringing to the purchase.
 * UniquePetOfferViewChanger counts fulfilled wishes and, when a call is due, waits for a quiet
 * moment before it sets the view to ACTIVE for a while. The view turns that mode into picture,
 * sound and movement. UniquePetOfferPoint takes a tap or the player's step into the zone as a
 * request to buy; once the pack is claimed it disables the view, after which SetMode has no
 * effect.
 */
#include "game/UniquePets/UniquePetOffer.h"

#include <cmath>

#include "engine/platform/Translations.h"
#include "engine/tween/Tween.h"
#include "game/Common/SceneObject.h"
#include "game/Economy/TimeManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hud/PlayerDamageVFX.h"
#include "game/Saving/Saved.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneManager2.h"
#include "game/Sound/UniquePetsAudio.h"
#include "game/UniquePets/UniquePetPoint.h"
#include "game/Wishes/Wish.h"
#include "services/master/analytics/Analytics.h"

REGISTER(UniquePetOfferPointConfig)
REGISTER(UniquePetOfferView)
REGISTER(UniquePetOfferViewChanger)
REGISTER(UniquePetOfferPoint, InterfaceApplyItem)

// ---- what it shows ----

void UniquePetOfferView::SetMode(ViewMode newMode) {
    if (isDisabled) return;
    mode = newMode;
    const Ref<UniquePetsAudio> voices = UniquePetsAudio::Instance();
    const bool rings = mode == ViewMode::ACTIVE;
    nameLabel->GetEntity().SetActive(rings);
    if (notes) notes->SetActive(rings);
    if (!rings) {
        voices->StopPhoneRing();
        return Shake();  // puts receiver and bell back to rest
    }
    const std::string caller = IUniquePetProduct::AnyMissing();
    if (const auto* view = FindFirst(pointConfig->screens, [&](const auto& one) { return one.id == caller; })) {
        face->picture = view->icon;
        nameLabel->text = Translations::Get(view->nameLocalizationKey);
    }
    voices->PlayPhoneRing(EntityRef());
}

void UniquePetOfferView::OnFrame() {
    if (isDisabled) return;
    if (mode == ViewMode::ACTIVE) return Shake();
    untilNextScreen -= Time::Delta();
    if (untilNextScreen <= 0) NextPassiveScreen();
}

// Starts after the current screen and stops at the first cat still missing. With three screens and
// 1 current it tries 2, 0, 1, so when none is missing it ends where it began. With no screens the
// loop does not run, which avoids a division by zero.
void UniquePetOfferView::NextPassiveScreen() {
    untilNextScreen = pointConfig->frequencyOfOfferChanges;
    const int count = int(pointConfig->screens.size());
    for (int tries = 0; tries < count; ++tries) {
        currentPassiveScreen = (currentPassiveScreen + 1) % count;
        if (IUniquePetProduct::IsMissing(pointConfig->screens[size_t(currentPassiveScreen)].id)) break;
    }
    if (count > 0) face->picture = pointConfig->screens[size_t(currentPassiveScreen)].icon;
}

// Ten times a second the receiver hops and the bell shakes the other way.
void UniquePetOfferView::Shake() const {
    constexpr float HOP = 0.07f, TILT = 9, BELL = 7;
    // At a swing of -1 the receiver is at height 1.22, tilted by -9, and the bell by +7. Outside a
    // call swing is 0, which gives the rest position.
    const float swing = mode == ViewMode::ACTIVE ? float(std::sin(Time::Now() * 10 * 6.2831853)) : 0;
    if (receiver) {
        receiver->SetLocalPosition({0, 1.15f + HOP * std::abs(swing), 0});
        receiver->SetLocalEuler({0, 0, TILT * swing});
    }
    if (bell) bell->SetLocalEuler({0, 0, -BELL * swing});
}

void UniquePetOfferView::DestroyView() {
    // Must come before isDisabled is set, or SetMode would return at once and the telephone would
    // go on ringing.
    SetMode(ViewMode::PASSIVE);
    isDisabled = true;
    Tween::Scale(face->EntityRef(), Vec3(0), 0.3f);
}

void UniquePetOfferView::OnDestroyed() {
    if (mode == ViewMode::ACTIVE && UniquePetsAudio::HasInstance())
        if (const Ref<UniquePetsAudio> voices = UniquePetsAudio::Instance()) voices->StopPhoneRing();
}

// ---- when it rings ----

int UniquePetOfferViewChanger::CountDay() {
    const Saved<int> days("numberOfShowOffer"), lastDay("lastChangeDay", -1);
    const int today = TimeManager::Instance()->UtcNow().DayOfYear();
    // The start value -1 is no day of the year, so the very first run is counted. Later starts on
    // the same UTC day leave the number as it is.
    if (lastDay.Get() != today) {
        days.Set(days.Get() + 1);
        lastDay.Set(today);
    }
    return days.Get();
}

void UniquePetOfferViewChanger::OnStart() {
    if (CountDay() <= pointConfig->daysWithActiveState)
        Events<WishEvents>::AddListener(WishEvents::OnWishSatisfied, this,
                                        &UniquePetOfferViewChanger::WishSatisfiedHandler);
    pointView->SetMode(UniquePetOfferView::ViewMode::PASSIVE);
}

void UniquePetOfferViewChanger::OnDestroyed() {
    Events<WishEvents>::RemoveListener(WishEvents::OnWishSatisfied, this,
                                       &UniquePetOfferViewChanger::WishSatisfiedHandler);
}

void UniquePetOfferViewChanger::OnFrame() { timeSpend += Time::Delta(); }

void UniquePetOfferViewChanger::WishSatisfiedHandler(Ref<Wish>) {
    if (!IUniquePetsPack::instance || pointView->IsDisabled() ||
        pointView->CurrentViewMode() == UniquePetOfferView::ViewMode::ACTIVE)
        return;
    // Either condition is enough. With 3 wishes and 120 seconds set, the third wish rings after 40
    // seconds, and a single wish rings after 130.
    if (++wishesComplete < pointConfig->wishCompletedForActive && timeSpend < pointConfig->activeStateBreak) return;
    // Drops a call that still waits for a quiet moment, so that two routines do not set the mode
    // against each other.
    mainRoutine.Stop();
    mainRoutine = StartRoutine(StartActiveState());
}

Routine UniquePetOfferViewChanger::StartActiveState() {
    wishesComplete = 0;
    // The break is measured from here, so waiting and ringing count towards it.
    timeSpend = 0;
    AWAIT(Seconds(0.5));
    // Waits while another window is open or other music plays.
    while (GameController::Instance()->GamePaused() || SceneManager2::IsScreenBusy() ||
           SoundManager::Instance()->HasSecondaryMusic())
        AWAIT(NextFrame());
    AWAIT(Seconds(0.1));
    pointView->SetMode(UniquePetOfferView::ViewMode::ACTIVE);
    AWAIT(Seconds(pointConfig->activeStateTime));
    // Has no effect if the pack was bought while it rang.
    pointView->SetMode(UniquePetOfferView::ViewMode::PASSIVE);
}

// ---- who answers ----

void UniquePetOfferPoint::Initialize() {
    FitZone(GetEntity(), pointConfig->interactionRadius + additionalInteractionRadius);
    if (highlight) highlight->SetLocalScale(Vec3(2 * (pointConfig->viewRadius + additionalViewRadius)));
    player = SceneObject::Find<Entity>("Player");
    if (audioController) audioController->Initialize(&IUniquePetProduct::Any, player, pointConfig->soundRadius);
    const Ref<IUniquePetsPack>& pack = IUniquePetsPack::instance;
    if (pack) pack->onPackClaimed.Add(this, &UniquePetOfferPoint::BoughtHandler);
    // Without a pack the point stays active. RefreshActivity also needs isEnabled, so SetEnabled
    // may come before or after this.
    isActive = !(pack && pack->IsPackClaimed());
    RefreshActivity();
}

void UniquePetOfferPoint::OnDestroyed() {
    if (const Ref<IUniquePetsPack>& pack = IUniquePetsPack::instance)
        pack->onPackClaimed.RemoveAll(this, &UniquePetOfferPoint::BoughtHandler);
}

void UniquePetOfferPoint::SetEnabled(bool value) {
    isEnabled = value;
    RefreshActivity();
}

void UniquePetOfferPoint::BoughtHandler() {
    // Lets the shutdown run only once, however often the claim is reported.
    if (!std::exchange(isActive, false)) return;
    offerView->DestroyView();
    if (audioController) audioController->Unsubscribe();
    RefreshActivity();
}

std::string UniquePetOfferPoint::price() const {
    return IUniquePetsPack::instance ? IUniquePetsPack::instance->PackPrice() : "";
}

void UniquePetOfferPoint::TryBuy() {
    if (pointConfig->isDevelopMode) {
        if (const Ref<PlayerDamageVFX> effect = Scenes::Find<PlayerDamageVFX>()) effect->Show();
    } else if (const Ref<IUniquePetsPack>& pack = IUniquePetsPack::instance) {
        pack->BuyPack();
    }
}

void UniquePetOfferPoint::OnInteract(IInteractAbility&) {
    TryBuy();
    Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "meta_activities",
                                          "phone_tap_action");
}

void UniquePetOfferPoint::OnTriggerEnter(Collider& other) {
    // Pets and other things in the zone do not buy. If no player was found, only a tap works.
    if (!player || other.EntityRef() != player) return;
    TryBuy();
    Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "meta_activities",
                                          "phone_zone_trigger");
}
