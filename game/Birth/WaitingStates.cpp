#include "game/Birth/WaitingStates.h"

#include <algorithm>

#include "engine/platform/Preferences.h"
#include "game/Birth/BirthKeys.h"
#include "game/Birth/MaternityBox.h"
#include "game/Common/SceneObject.h"
#include "game/Common/Signpost.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"

REGISTER(BirthOfPetConfig)
REGISTER(AwaitForUnlock, StateBehaviour)
REGISTER(AwaitForPregnant, StateBehaviour)
REGISTER(AwaitDelayStateBehaviour, StateBehaviour)
REGISTER(AwaitTimerStateBehaviour, StateBehaviour)
REGISTER(AwaitTriggerEnterStateBehaviour, StateBehaviour)
REGISTER(AwaitChildbirthTriggerEnterStateBehaviour, AwaitTriggerEnterStateBehaviour)

static std::shared_ptr<Progression> Hearts() {
    const Ref<GameController> game = GameController::Instance();
    return game ? game->Progression() : nullptr;
}
static int HeartsNow() { return Hearts() ? Hearts()->Score() : 0; }

// ---- hearts ----

void AwaitForUnlock::OnStateEnter() {
    if (HeartsNow() > config->ScoresForOpen()) return transition->SetValid(true);
    if (const auto hearts = Hearts()) hearts->OnScoreAdded.Add(this, &AwaitForUnlock::ScoreAddedHandler);
}

void AwaitForUnlock::ScoreAddedHandler(int, int currentScore) {
    if (currentScore >= config->ScoresForOpen()) transition->SetValid(true);
}

void AwaitForUnlock::OnStateExit() {
    using namespace Corvale::Master;
    constexpr const char* REPORTED_KEY = "maternity_box_unlocked";  // in the preferences
    if (const auto hearts = Hearts()) hearts->OnScoreAdded.RemoveAll(this, &AwaitForUnlock::ScoreAddedHandler);
    if (Preferences::Has(REPORTED_KEY)) return;
    Preferences::SetInt(REPORTED_KEY, 1);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, StringConstants::KittenBirthAnalyticsRootEvent,
                         "maternity_box_unlocked");
}

void AwaitForPregnant::OnStateEnter() {
    if (blackboard->GetBool(BirthKeys::CLEAR_BLACKBOARD)) BeginAnew();
    if (const auto hearts = Hearts()) hearts->OnScoreAdded.Add(this, &AwaitForPregnant::ScoreAddedHandler);
    StartFirstTimeIfHasProgressionTry();
}

void AwaitForPregnant::BeginAnew() {
    const int next = std::max(Preferences::GetInt(BirthKeys::KITTEN_INDEX, 1), 1) + 1;
    blackboard->Clear();
    Preferences::SetInt(BirthKeys::KITTEN_INDEX, next);
    blackboard->SetInt(BirthKeys::KITTEN_INDEX, next);
    hfsm->Save();
}

void AwaitForPregnant::StartFirstTimeIfHasProgressionTry() {
    const bool isFirst = !Preferences::Has(BirthKeys::KITTEN_INDEX);
    if (isFirst && HeartsNow() > config->ScoresForOpen() + config->ScoresForStart()) transition->SetValid(true);
}

void AwaitForPregnant::ScoreAddedHandler(int previousScore, int currentScore) {
    const int sum = std::max(blackboard->GetInt(BirthKeys::SCORES_FOR_START), 0) + currentScore - previousScore;
    blackboard->SetInt(BirthKeys::SCORES_FOR_START, sum);
    hfsm->Save();
    if (sum >= config->ScoresForStart()) transition->SetValid(true);
}

void AwaitForPregnant::OnStateExit() {
    if (const auto hearts = Hearts()) hearts->OnScoreAdded.RemoveAll(this, &AwaitForPregnant::ScoreAddedHandler);
}

// ---- a moment ----

void AwaitDelayStateBehaviour::OnStateEnter() {
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->Show();
    timer = 0;
}

void AwaitDelayStateBehaviour::OnStateTick(float deltaTime) {
    constexpr float THANKS = 4;  // seconds for which what was said before stays
    const bool isThanked = timer >= THANKS;
    timer += deltaTime;
    if (!isThanked && timer >= THANKS && !descriptionKey.empty())
        if (const Ref<BirthOfPetView> view = BirthOfPetView::Find())
            view->InitDescription(EDescriptionType::ONLY_DESCRIPTION, descriptionKey);
    if (timer >= time) transition->SetValid(true);
}

// ---- the clock ----

DateTime AwaitTimerStateBehaviour::EndOf(const std::string& saved, DateTime now, float seconds) {
    const DateTime latest = now + TimeSpan::Seconds(seconds);
    const std::optional<DateTime> end = saved.empty() ? std::nullopt : DateTime::Parse(saved);
    if (!saved.empty() && !end) Log::Warning("[Birth] '" + saved + "' is no date: the clock starts afresh");
    return end && *end <= latest ? *end : latest;
}

void AwaitTimerStateBehaviour::OnStateEnter() {
    view = BirthOfPetView::Find();
    const Ref<MaternityBox> box = SceneObject::Find<MaternityBox>();
    worldTimerView = box ? box->TimerView() : nullptr;
    isAlarming = false;
    alarmTimer = 0;
    EndAt(EndOf(blackboard->GetString(timerId), Calendar::Now(), time));
    offer = {.viewId = skipViewId, .placement = skipPlacement, .analyticsKey = timerId};
    IBirthClock::running = this;
    if (worldTimerView) worldTimerView->Show();
    if (!view) return;
    view->SetHeader(EHeaderType::DEFAULT);
    view->SetHeaderIcon(EHeaderIconType::TIME);
    view->SetDescription(EDescriptionType::TIMER);
    view->Show();
}

void AwaitTimerStateBehaviour::OnStateTick(float deltaTime) {
    // The device's clock may have been set back.
    targetDate = std::min(targetDate, Calendar::Now() + TimeSpan::Seconds(time));
    const TimeSpan remaining = targetDate - Calendar::Now();
    if (!isAlarming && remaining > TimeSpan()) {
        if (view) view->ProcessTimer(remaining);
        if (worldTimerView) worldTimerView->SetRemainingTime(remaining);
        return;
    }
    if (!isAlarming) Ring();
    alarmTimer += deltaTime;
    if (alarmTimer < alarmTime) return;
    if (view) view->Idle();
    transition->SetValid(true);
}

void AwaitTimerStateBehaviour::Ring() {
    isAlarming = true;
    if (worldTimerView) worldTimerView->SetRemainingTime({}), worldTimerView->Hide();
    if (view) view->ProcessTimer({}), view->Alarm();
}

void AwaitTimerStateBehaviour::SkipTimer(bool success) {
    if (success) EndAt(Calendar::Now());
}

/// Saves the end at once. If the game is closed while the clock rings, the player need not watch a second advert.
void AwaitTimerStateBehaviour::EndAt(DateTime end) {
    targetDate = end;
    blackboard->SetString(timerId, end.Text());
    hfsm->Save();
}

void AwaitTimerStateBehaviour::OnStateExit() {
    if (IBirthClock::running == this) IBirthClock::running = nullptr;
    if (worldTimerView && worldTimerView->GetEntity().Active() && !isAlarming) worldTimerView->Hide();
}

// ---- the player ----

void AwaitTriggerEnterStateBehaviour::OnStateEnter() {
    triggerEventsReceiver = SceneObject::Find<TriggerEventsReceiver>(triggerId);
    if (!triggerEventsReceiver) return Log::Error(this, "[Birth] there is no zone '" + triggerId + "'");
    triggerEventsReceiver->OnEnter.Add(this, &AwaitTriggerEnterStateBehaviour::SomebodyIsThere);
    triggerEventsReceiver->OnStay.Add(this, &AwaitTriggerEnterStateBehaviour::SomebodyIsThere);
}

void AwaitTriggerEnterStateBehaviour::SomebodyIsThere(Ref<Collider> who) {
    static const int PLAYER = Layers::Index(StringConstants::PlayerPhysicsLayer);
    if (who && who->GetEntity().layer == PLAYER) OnZoneEnterReceived();
}

void AwaitTriggerEnterStateBehaviour::OnStateExit() {
    if (triggerEventsReceiver) {
        triggerEventsReceiver->OnEnter.RemoveAll(this, &AwaitTriggerEnterStateBehaviour::SomebodyIsThere);
        triggerEventsReceiver->OnStay.RemoveAll(this, &AwaitTriggerEnterStateBehaviour::SomebodyIsThere);
    }
    triggerEventsReceiver = nullptr;
}

void AwaitChildbirthTriggerEnterStateBehaviour::OnStateEnter() {
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) {
        view->Tell(EHeaderIconType::EYE, EHeaderType::DEFAULT, headerKey, descriptionKey);
        view->Show();
    }
    const Ref<Pet> pet = PetsManager::Instance()->GetPet(blackboard->GetString(BirthKeys::PREGNANT_CAT));
    mother = pet ? pet->EntityRef() : nullptr;
    if (mother && ISignpost::instance) ISignpost::instance->PointAt(mother, UP, pet->icon);
    AwaitTriggerEnterStateBehaviour::OnStateEnter();
}

void AwaitChildbirthTriggerEnterStateBehaviour::Unpoint() {
    if (mother && ISignpost::instance) ISignpost::instance->Unpoint(mother);
    mother = nullptr;
}

void AwaitChildbirthTriggerEnterStateBehaviour::OnZoneEnterReceived() {
    Unpoint();
    AwaitTriggerEnterStateBehaviour::OnZoneEnterReceived();
}

void AwaitChildbirthTriggerEnterStateBehaviour::OnStateExit() {
    Unpoint();
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->SetHeaderIcon(EHeaderIconType::NONE);
    AwaitTriggerEnterStateBehaviour::OnStateExit();
}
