#include "game/SeasonPass/LevelUpMenu.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/SeasonPass/Vavezevi.h"
#include "game/Views/CopyScale.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"

REGISTER(LevelUpMenu, Menu)

void LevelUpMenu::Initialize() {
    window = GetEntity().FindDeep("Window");
    portrait = GetEntity().FindDeep("portrait");
    stars = GetEntity().FindDeep("Stars");
    truckIcon = GetEntity().FindDeep("truckIcon");
    flyingTruckIcon = GetEntity().FindDeep("flyingTruckIcon");
    noAdsButton = GetEntity().FindDeep("noAdsButton");
    road = Part<LerpRT>("flyingTruckIcon");
    if (road) road->onUpdate.Add(this, &LevelUpMenu::OnTruckPosUpdate);
    buttonGet = Part<Button>("buttonGet");
    buttonClose = Part<Button>("Close");
    OnClick("buttonGet", &LevelUpMenu::Close);
    OnClick("Close", &LevelUpMenu::CloseWithoutPet);
    adButton = AdButton::On(*this, "adButton", "rew_petpass_pet");
    if (!adButton) return;
    adButton->OnClick().Add(this, &LevelUpMenu::Close);
    adButton->OnClick().Add(this, &LevelUpMenu::SendRewardCatAnalytics);
}

void LevelUpMenu::SetReward(Ref<PetReward> reward, Ref<IVavezevi> newVavezevi, bool showRewardButton) {
    showedReward = reward;
    vavezevi = newVavezevi;
    if (stage && reward) stage->Show(*reward, false);
    const bool offer = showRewardButton && reward && reward->IsForReward() &&
                       Corvale::Master::Ads::GetInterstitialCooldownRemainder() < minTimeFromInterForAdReward;
    buttonGet->GetEntity().SetActive(!offer);
    buttonClose->GetEntity().SetActive(offer);
    if (adButton) adButton->GetEntity().SetActive(offer);
}

// ---- opening ----

void LevelUpMenu::Show(Turn turn) {
    _canBeHidden = wasOpened = closing = false;
    card = nullptr;
    for (const Ref<Entity>& part : {portrait, stars, truckIcon, flyingTruckIcon}) part->SetActive(false);
    window->SetActive(true);
    window->Get<Element>()->motion = {};
    Menu::Show(turn);
    if (noAdsButton) noAdsButton->SetActive(true);
    SoundManager::Instance()->PlayUiSound(AudioClipID::level_up_appear);
    clip.Stop();
    clip = StartRoutine(Open());
}

Routine LevelUpMenu::Open() {
    ring.Lift(progressUI, progressBarParent, GetEntity().FindDeep("RingPlace"));
    AWAIT(RealSeconds(0.2));
    portrait->SetActive(true);  // the portrait has an animation of its own
    AWAIT(RealSeconds(0.35));
    ring.ShowLevel();
    stars->SetActive(true);
    AWAIT(RealSeconds(0.65));
    Opened();
}

void LevelUpMenu::Opened() {
    if (wasOpened) return;
    wasOpened = true;
    if (vavezevi) vavezevi->HidePet(showedReward);
}

// ---- closing ----

void LevelUpMenu::StartClosing() {
    closing = true;
    clip.Stop();
    Opened();
    ring.PutBack();
    if (noAdsButton) noAdsButton->SetActive(false);
}

void LevelUpMenu::Close() {
    if (closing) return;
    const bool isAnimated = GameActionsManager::Allowed(&GameActionsManager::showVavezeviOnLevelUp);
    StartClosing();
    if (vavezevi) vavezevi->PetClaimed(showedReward);
    if (!isAnimated) return Closed();
    uiSoundWindowComponent.DeliveryStartSoundPlay();
    clip = StartRoutine(Close2());
}

void LevelUpMenu::CloseWithoutPet() {
    if (closing) return;
    StartClosing();
    if (vavezevi) vavezevi->SkipPet();
    uiSoundWindowComponent.DeliveryStartSoundPlay();
    clip = StartRoutine(CloseEmpty());
}

void LevelUpMenu::SetDelivery(Ref<DeliveryCard> newCard) {
    card = newCard;
    if (!card) return;
    card->GetEntity().SetLocalScale(Vec3(0));
    if (card->truckImage) card->truckImage->SetActive(false);
}

Routine LevelUpMenu::Shrink(float seconds) {
    const Ref<Element> panel = window->Get<Element>();
    const double start = Time::RealNow();
    for (float share = 0; share < 1;) {
        share = Clamp01(float(Time::RealNow() - start) / seconds);
        panel->motion.scale = 1 - 0.85f * share * share;
        panel->motion.opacity = 1 - share * share;
        AWAIT(NextFrame());
    }
    window->SetActive(false);
}

Routine LevelUpMenu::Close2() {
    truckIcon->SetLocalScale(Vec3(0));
    truckIcon->SetActive(true);
    Tween::Scale(truckIcon, Vec3(1), 0.25f).With(Ease::OutBack).OnRealTime();
    AWAIT(Shrink(0.25f));
    truckIcon->SetActive(false);

    if (card && card->truckImage && road) {
        constexpr float drive = 0.7f;
        road->lerp = 0;
        road->targetPos = ShowCardAbove(drive);
        flyingTruckIcon->SetActive(true);
        Tween::To(road, &LerpRT::lerp, 1, drive).With(Ease::InOutQuad).OnRealTime();
        AWAIT(RealSeconds(drive));
        flyingTruckIcon->SetActive(false);
        if (card) Tween::Scale(card->EntityRef(), Vec3(1), 0.25f).With(Ease::OutBack).OnRealTime();
        AWAIT(RealSeconds(0.25));
    }
    Closed();
}

/// The road's window hides the card in the HUD, so a copy of the card pops up on top of the window and fades away. If
/// there are several cards, the later ones would be under the window's title; their copies appear beside it.
Ref<Element> LevelUpMenu::ShowCardAbove(float secondsUntilItPopsUp) const {
    card->truckImage->SetActive(true);
    const Ref<Entity> picture = Clone(card->EntityRef(), progressBarParent), title = Interface::Find("Title");
    const Ref<Element> place = picture->Get<Element>();
    place->anchorMin = place->anchorMax = Vec2(0.5f);
    place->position = Vec2(progressBarParent->PointToLocal(card->GetEntity().Position()));
    if (title) {
        const Vec3 left = title->PointToWorld(Vec3(title->Get<Element>()->LowCorner(), 0));
        const float free = progressBarParent->PointToLocal(left).x - place->Size().x / 2 - 8;
        place->position.x = std::min(place->position.x, free);
    }
    const Ref<CopyScale> size = picture->Add<CopyScale>();
    size->source = card->EntityRef();
    size->target = picture;
    size->dontCopy = false;
    if (const Ref<Entity> time = picture->FindChild("chip")) time->SetActive(false);
    const Ref<Opacity> glass = picture->Add<Opacity>();
    glass->isTouchTarget = false;
    const Callback<> leave(picture.Get(), [picture] { Destroy(picture); });
    Tween::To(glass, &Opacity::alpha, 0, 0.3f).After(secondsUntilItPopsUp + 1.4f).OnRealTime().Then(leave);
    return place;
}

/// The truck shrinks away at the end of its way.
void LevelUpMenu::OnTruckPosUpdate(float l) { flyingTruckIcon->SetLocalScale(Vec3(1 - Clamp01((l - 0.95f) / 0.05f))); }

Routine LevelUpMenu::CloseEmpty() {
    AWAIT(Shrink(0.3f));
    Closed();
}

void LevelUpMenu::Closed() {
    ring.Release();
    if (card) {
        if (card->truckImage) card->truckImage->SetActive(true);
        if (card->delivery()) card->delivery()->SetPaused(false);
    }
    _canBeHidden = true;
    const Ref<PetReward> reward = showedReward;
    UIManager::Instance()->RemoveFromHistory(this);
    UIManager::Instance()->Hide(Ref<View>(this));  // hides the window even if another one is on top
    if (vavezevi) vavezevi->ShowPetInBox(reward);
    Events<GameEvents>::Invoke(GameEvents::OnMenuClosed, viewID);
    wasOpened = closing = false;
    OnClosed(reward);
}

void LevelUpMenu::SendRewardCatAnalytics() { Vavezevi::SendRewardCatAnalytics(adButton->LastButtonType); }
