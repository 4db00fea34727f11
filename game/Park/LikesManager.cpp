/*
 * Takes likes from the player's balance, refills them over time and turns likes into park levels.
 * `Initialize` builds the recovery and the progression, which `OnFrame`, `AddLikes` and `AddScore`
 * then use without a check. Releasing "Like" leads through `GiveLike`, which charges the player,
 * to `Like`, which scores and announces it; a level reached that way queues a celebration. Flags
 * refill through a `Recovery` of their own, whose periods start from changes of the balance.
 */
#include "game/Park/LikesManager.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "game/Affection/AffectionManager.h"
#include "game/Common/SceneObject.h"
#include "game/Economy/ProgressionUI.h"
#include "game/Economy/WalletsManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Park/LikesInfo.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/WindowQueue.h"
#include "game/Views/UIManager.h"
#include "services/master/analytics/Analytics.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(LikesManager)
REGISTER(FlagsRecoverManager)

static constexpr const char* HOUSE_PROGRESS = "VavezeviProgress";
static constexpr const char* PARK_PROGRESS = "RavidoduzProgress";

void LikesManager::SwitchProgress(bool isPark) {
    if (const Ref<Entity> house = SceneObject::Find<Entity>(HOUSE_PROGRESS)) house->SetActive(!isPark);
    if (const Ref<Entity> park = SceneObject::Find<Entity>(PARK_PROGRESS)) park->SetActive(isPark);
    // The swap keeps the old target in `heartsFlyTo`, so a second call puts it back. The calls in
    // `Initialize` and `OnDestroyed` must therefore stay a pair.
    if (const Ref<GameController> game = GameController::Instance()) std::swap(game->flyTo, heartsFlyTo);
}

void LikesManager::Check(ContentCheck& check) const {
    check.Needs(likesRecoveryTimeSec, "likesRecoveryTimeSec");
    check.Needs(maxLikes, "maxLikes");
    check.Needs(likesSpend, "likesSpend");
}

void LikesManager::Initialize() {
    ILikes::instance = this;
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Likes, true);
    recovery =
        std::make_unique<Recovery>("LikeRecoverTime", CurrencyType::Likes, likesRecoveryTimeSec->val, maxLikes->val);
    recovery->CheckRecover();

    std::vector<int> thresholds;
    for (const Ref<StringIntData>& point : progressPoints) thresholds.push_back(point->val);
    // Counted before the list is moved away below.
    const int levels = int(thresholds.size());
    const auto scores = std::make_shared<ListLevelScore>(10, std::move(thresholds));
    progression =
        std::make_shared<Progression>(StringConstants::RAVIDODUZ_PROGRESSION_KEY, scores, levels, true, false);
    progression->OnNextLevelReached.Add(this, &LikesManager::Progression_onNextLevelReached);
    SwitchProgress(true);
    if (const Ref<Entity> ring = SceneObject::Find<Entity>(PARK_PROGRESS))
        if (const Ref<ProgressionUI> progressionUI = ring->GetInChildren<ProgressionUI>(true))
            progressionUI->Init(progression);
}

void LikesManager::OnDestroyed() { SwitchProgress(false); }

void LikesManager::OnFrame() {
    recovery->Tick(Time::Delta());
    if (Input::Released("Like")) GiveLike();
}

void LikesManager::GiveLike() {
    const Ref<UIManager> views = UIManager::Instance();
    const Ref<LikesInfo> info = SceneObject::Find<LikesInfo>();
    // The key for likes also works while a window is open.
    if (views->IsShowingSomething() || (info && info->disable)) return;
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsCurrencyEnough(CurrencyType::Likes, float(likesSpend->val))) {
        views->Show<NotEnoughLikesMenu>();
        return;
    }
    Ref<Entity> button;
    // `LikesInfo` keeps this button on for a few seconds after the player looks away, while
    // `lastNPC` stays set beyond that, so the button decides whether a like is still possible.
    const bool isOffered = views->TryGetButton("Like", button) && button->Active();
    if (!isOffered || !LikesInfo::lastNPC) return;
    currencies->SubtractCurrencyValue(CurrencyType::Likes, float(likesSpend->val));
    Like(player, LikesInfo::lastNPC);
    // Starts the wait for a new like. A period already running goes on, so spending twice in a row
    // does not postpone the next one.
    recovery->MakeStamp();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_meta_activities", "qr_like_give");
}

void LikesManager::Like(Ref<Ravidoduz> from, Ref<Ravidoduz> to) {
    if (!to) return;
    // Likes between two visitors bring no score. The price is taken in `GiveLike`, so callers that
    // come here directly pay nothing.
    if (to == player || from == player) AddScore(1);
    AffectionManager::Instance()->PlayEmoji(to->EntityRef(), likeSprite, "");
    to->ShowHearts();
    Events<RavidoduzsEvents>::Invoke(RavidoduzsEvents::Like, from, to);
}

void LikesManager::AddLikes(int likes) {
    // With a limit of 10 and a balance of 8, 5 likes add 2; with a balance of 12 the sum is -2.
    const int added = std::min(likes, recovery->Most() - recovery->Balance());
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Likes, float(added));
}

void LikesManager::Progression_onNextLevelReached(int level, int) {
    // Levels reached while a celebration is still queued share its one window, yet each is
    // reported.
    if (!celebrating.Running()) celebrating = StartRoutine(CelebrateLevel());
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_profile_level_up", std::to_string(level));
}

Routine LikesManager::CelebrateLevel() {
    const auto isDue = [this] { return !startCompetition || startCompetition->IsActionAllowed(); };
    AWAIT(QueueUp(SelfOpening::ParkLevel, isDue));
    UIManager::Instance()->Show<Menu>(true, "LevelUpRavidoduz");
}

// ---- flags ----

void FlagsRecoverManager::Check(ContentCheck& check) const {
    check.Needs(flagsRecoveryTimeSec, "flagsRecoveryTimeSec");
    check.Needs(maxFlags, "maxFlags");
}

void FlagsRecoverManager::OnStart() {
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Flags, true);
    recovery =
        std::make_unique<Recovery>("FlagsRecoverTime", CurrencyType::Flags, flagsRecoveryTimeSec->val, maxFlags->val);
    CurrencyManager::Instance()->OnCurrencyValueChange.Add(this, &FlagsRecoverManager::OnCurrencyValueChanged);
    // Called by hand, as no change may come for a while: a balance already below the limit gets a
    // period if none was saved. A saved one stays, and `CheckRecover` then pays out its flag if it
    // is over.
    OnCurrencyValueChanged(CurrencyType::Flags);
    recovery->CheckRecover();
}

void FlagsRecoverManager::OnDestroyed() {
    if (const Ref<CurrencyManager> currencies = CurrencyManager::Instance())
        currencies->OnCurrencyValueChange.RemoveAll(this, &FlagsRecoverManager::OnCurrencyValueChanged);
}

void FlagsRecoverManager::OnCurrencyValueChanged(CurrencyType type) {
    // At the limit no period begins. `MakeStamp` leaves a running one alone, so frequent changes
    // do not push the next flag back.
    if (type == CurrencyType::Flags && recovery->Balance() < recovery->Most()) recovery->MakeStamp();
}
