#include "game/SeasonPass/Vavezevi.h"

#include "game/Actions/GameActionsManager.h"
#include "game/Deliveries/DeliveryMenu.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneManager2.h"
#include "game/Sound/SoundManager.h"
#include "game/Tables/DatabasesManager.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(Vavezevi, Menu)

static Saved<int> SavedMarkState(int place) { return {"MarkState" + std::to_string(place)}; }

void Vavezevi::Check(ContentCheck& check) const {
    check.Needs(panel, "panel");
    check.Needs(gameController, "gameController");
    check.Needs(levelUpMenu, "levelUpMenu");
    check.Needs(bonusReward, "bonusReward");
}

// ---- building ----

Routine Vavezevi::BuildRoad() {
    while (!PetsManager::Instance()->IsAllPetsLoaded() || !gameController->Progression()) AWAIT(NextFrame());
    progression = gameController->Progression();
    score = progression->Score();

    const std::vector<const VavezeviPointInfo*> points = DatabasesManager::Instance()->VavezeviDatabase()->Points();
    std::vector<int> scores;
    std::vector<std::string> ids;
    for (const VavezeviPointInfo* point : points) {
        scores.push_back(point->Score);
        ids.push_back(point->RewardId);
    }
    line = RoadLine(scores);
    MyDebug::Log(Format("[Vavezevi] Init points.Count:{0}", int(points.size())), this);
    progression->SetAbsoluteMarks(scores, ids);
    content->size.x = track->PlaceOf(float(points.size()) + 1);
    for (size_t i = 0; i < points.size(); ++i) {
        MarkState state = FirstState(*points[i], int(i));
        const Ref<VavezeviMark> mark = CreateMark(*points[i], int(i));
        if (!mark) continue;
        if (points[i]->RewardType == VavezeviRewardType::Pet) CatchUp(*points[i], state);
        mark->ApplyState(state, true);
    }
    GoOn();
    line.Arrive();

    WardrobeManager::Instance()->onItemOpened.Add(this, &Vavezevi::OnItemOpened);
    const Ref<DeliveryManager> manager = DeliveryManager::Instance();
    manager->onDelivered.Add(this, &Vavezevi::OnDelivered);
    for (const Ref<Delivery>& delivery : manager->ActiveDeliveries())
        if (delivery->delivered()) OnDelivered(delivery);
    marksCreated = true;
    if (const Ref<GameAction> adverts = GameActionsManager::Instance()->showAds) adverts->AddForbidder(this);
    ShowLine();
    onMarksCreated();
    if (!IsShowCloseButtonValue()) levelUpMenu->OnClosed.Add(this, &Vavezevi::OnClose);
}

Vavezevi::MarkState Vavezevi::FirstState(const VavezeviPointInfo& point, int place) const {
    if (RewardsManager::Instance()->IsRewardClaimed(point.RewardId)) return MarkState::Done;
    const PetReward* pet = dynamic_cast<const PetReward*>(point.Reward.Get());
    if (!pet || !pet->IsForReward()) return GetMarkStateByScore(point.Score);
    const int saved = SavedMarkState(place).Get();
    return saved >= 0 && saved <= int(MarkState::Done) ? MarkState(saved) : MarkState::NotReached;
}

/// Sets the state of a pet that the player had reached but not taken when the game was closed.
void Vavezevi::CatchUp(const VavezeviPointInfo& point, MarkState& state) {
    const Ref<PetReward> pet = dynamic_cast<PetReward*>(point.Reward.Get());
    if (!pet || state > MarkState::Claimed || score < point.Score) return;
    if (pet->IsForReward() && state != MarkState::CanBeClaimed) {
        state = MarkState::CanBeRewarded;
        return;
    }
    state = MarkState::Claimed;
    const Ref<DeliveryManager> manager = DeliveryManager::Instance();
    if (manager->Get(pet->id())) return;
    const Ref<Delivery> delivery = manager->Create(pet, Reward::deliveryTimeSeconds, false, false);
    delivery->SetPaused(false);
    const Ref<DeliveryMenu> menu = UIManager::Instance()->GetView<DeliveryMenu>();
    if (const Ref<DeliveryCard> card = menu ? menu->GetCard(delivery) : nullptr)
        card->GetEntity().SetLocalScale(Vec3(1));
}

Ref<VavezeviMark> Vavezevi::CreateMark(const VavezeviPointInfo& point, int place) {
    static constexpr const char* templates[] = {"petMark", "giftMark", "keyMark", "finishMark"};
    const Ref<Entity> original = content->GetEntity().FindDeep(templates[int(point.RewardType)]);
    if (!original) {
        Log::Error(this, std::string("[Vavezevi] the window has no ") + templates[int(point.RewardType)] + ", " +
                             point.Id + " is left out");
        return nullptr;
    }
    const Ref<Entity> card = Clone(original, original->Parent());
    card->name = original->name + std::to_string(place + 1);
    card->SetActive(true);
    const float x = track->PlaceOf(float(place + 1));
    card->Get<Element>()->position.x = x;
    const Ref<VavezeviMark> mark = card->Get<VavezeviMark>();
    if (GiftMark* gift = dynamic_cast<GiftMark*>(mark.Get()); gift && raysTemplate) {
        gift->rays = Clone(raysTemplate, raysTemplate->Parent());
        gift->rays->SetSiblingIndex(0);  // behind all cards
        gift->rays->Get<Element>()->position.x = x;
    }
    mark->onAdWatched.Add(this, &Vavezevi::Mark_onAdWatched);
    mark->onClaimAdWatched.Add(this, &Vavezevi::Mark_onClaimAdWatched);
    mark->onClaimPressed.Add(this, &Vavezevi::ClaimReward);
    mark->onTap.Add(this, &Vavezevi::ShowHint);
    mark->Level = point.Level;
    marks.push_back(mark);
    mark->Init(point.Score, score, dynamic_cast<Reward*>(point.Reward.Get()));
    return mark;
}

// ---- marks ----

Ref<VavezeviMark> Vavezevi::GetMark(const std::string& id) const {
    const Ref<VavezeviMark>* found =
        FindFirst(marks, [&](const Ref<VavezeviMark>& mark) { return mark->RewardId() == id; });
    return found ? *found : nullptr;
}

int Vavezevi::SearchReward(const std::string& id) const {
    for (size_t i = 0; i < marks.size(); ++i)
        if (marks[i]->RewardId() == id) return int(i);
    Log::Error(this, Format("[Vavezevi] return -1 {0} {1}", id, int(marks.size())));
    return -1;
}

void Vavezevi::ApplymarkState(const Ref<VavezeviMark>& mark, MarkState state) {
    for (size_t i = 0; i < marks.size(); ++i)
        if (marks[i] == mark) SavedMarkState(int(i)).Set(int(state));
    marksDirty = true;
    mark->ApplyState(state, false);
}

bool Vavezevi::HasUnboxedGifts() const {
    return std::any_of(marks.begin(), marks.end(), [](const Ref<VavezeviMark>& mark) {
        return dynamic_cast<const GiftMark*>(mark.Get()) && mark->State() == MarkState::Reached;
    });
}

void Vavezevi::OpenAllUnboxedGifts() const {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    for (const Ref<VavezeviMark>& mark : marks) {
        const GiftMark* gift = dynamic_cast<const GiftMark*>(mark.Get());
        if (gift && gift->State() == MarkState::Reached &&
            wardrobe->GetWardrobeItemStatus(gift->ItemId()) != WardrobeItemStatus::Opened)
            wardrobe->SetItemStatus(gift->ItemId(), WardrobeItemStatus::LockedByAd);
    }
}

void Vavezevi::SetNextPet() {
    nextPet = nullptr;
    for (const Ref<VavezeviMark>& mark : marks) {
        PetMark* pet = dynamic_cast<PetMark*>(mark.Get());
        if (!pet) continue;
        pet->youAreNext = !nextPet && pet->State() <= MarkState::Reached;
        if (pet->youAreNext) nextPet = pet;
    }
    marksDirty = true;
}

void Vavezevi::SetNextMark() {
    const Ref<VavezeviMark>* found = FindFirst(marks, [](const Ref<VavezeviMark>& mark) {
        return mark->State() == MarkState::NotReached || mark->StopProgress();
    });
    nextMark = found ? *found : nullptr;
}

void Vavezevi::SetTargetScore() {
    int nextScore = line.MaxScore();
    bool isBehind = false;
    for (const Ref<VavezeviMark>& mark : marks) {
        isBehind |= mark == nextMark;
        if (!isBehind || !mark->StopProgress()) continue;
        nextScore = mark->Score();
        break;
    }
    line.SetTarget(score, nextScore);
}

// ---- every frame ----

void Vavezevi::OnFrame() {
    if (!marksCreated) return;
    if (IsOpen()) MoveView();
    PlaceWaitingDeliveries();
    if (progression->Score() > score) {
        score = progression->Score();
        line.SetScore(score);
        hearts->text = std::to_string(score);
    }
    RunLine();
    ReachMark();
    RequestLevelUp();
    ShowLine();
    MoveDeliveries();
    UpdateMarks();
}

void Vavezevi::RunLine() {
    const bool isCelebrating = trackProgress && levelUpMenu->GetEntity().Active();
    if (!isCelebrating && line.Run(Time::RealDelta(), pbSpeed)) OnCompleteScoreProcess();
    if (trackProgress && float(std::min(score, line.MaxScore())) - line.ShowScore() < 1) SetTrackProgress(false);
}

void Vavezevi::ReachMark() {
    if (!nextMark || nextMark->State() != MarkState::NotReached || float(nextMark->Score()) - line.ShowScore() >= 1)
        return;
    const Ref<VavezeviMark> reached = nextMark;
    // The end of the road opens windows of its own. They wait until no other window is open, or they would close it.
    const Ref<View> view = UIManager::Instance()->CurrentView();
    const bool isTurn = !levelUpRequested && SceneManager2::IsHouseSeen() && (!view || view == this);
    if (dynamic_cast<const FinishMark*>(reached.Get()) && !isTurn) return;
    SoundManager::Instance()->PlayUiSound(AudioClipID::davaroz_new_reward);
    ApplymarkState(reached, MarkState::Reached);
    onNewMarkReached();
    if (reached->StopProgress()) return;
    SetNextMark();
    SetTargetScore();
}

void Vavezevi::ShowLine() {
    track->value = line.GetBarPos(line.ShowScore()) * float(line.MarkCount());
    if (std::abs(line.ShowScore() - prevShowScore) < 0.1f && prevShowScore >= 0) return;
    prevShowScore = line.ShowScore();
    if (youAreHere) youAreHere->SetActive(score > 0 && score < line.MaxScore());
    if (scoreText) scoreText->text = std::to_string(int(line.ShowScore() + 0.5f));
}

void Vavezevi::UpdateMarks() {
    const int shown = int(line.ShowScore());
    if (shown == updatedScore && !marksDirty) return;
    updatedScore = shown;
    marksDirty = false;
    for (size_t i = 0; i < marks.size(); ++i) {
        try {
            marks[i]->UpdateScore(line.ShowScore(), false);
        } catch (const std::exception& fault) {  // a fault in one mark must not keep the others from being updated
            using namespace Corvale::Master;
            const Saved<int> isSent("StrangeErrorSent");
            if (isSent.Get() == 0) {
                isSent.Set(1);
                Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "StrangeError", {{"id", Node(int(i))}});
            }
            Log::Error(this, std::string("StrangeError: ") + fault.what());
        }
    }
}
