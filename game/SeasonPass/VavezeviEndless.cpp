#include "game/SeasonPass/VavezeviEndless.h"

#include "engine/platform/Preferences.h"
#include "game/Common/CollectionExtensions.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Deliveries/DeliveryMenu.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneManager2.h"
#include "game/Scenes/WindowQueue.h"
#include "game/Views/UIManager.h"

REGISTER(Game::Scripts::Davaroz::VavezeviEndless, Menu)
REGISTER(Game::Scripts::Davaroz::VavezeviEndlessSubscriber)

namespace Game::Scripts::Davaroz {

/// Key in the preferences; -1 when no level was rewarded yet.
static constexpr const char* LAST_REWARD_LEVEL = "LastEndlessVavezeviRewardLevel";

void VavezeviEndless::Check(ContentCheck& check) const {
    check.Needs(gameController, "gameController");
    check.Needs(levelUpMenu, "levelUpMenu");
    check.Needs(bonusReward, "bonusReward");
    check.That(uniqueCatsInRow >= numberOfRewardsLeft + numberOfRewardsRight,
               "uniqueCatsInRow can't be < numberOfRewardsLeft + numberOfRewardsRight");
}

Routine VavezeviEndlessSubscriber::InitializeAsync() {
    vavezeviEndless->SubscribeProgression();
    isInitialized = true;
    co_return;
}

// ---- start ----

void VavezeviEndless::Initialize() {
    content = Part<Element>("Marks");
    track = Part<Track>("Track");
    scoreLabel = Part<Label>("scoreLabel");
    petMarkTemplate = Part<PetMark>("petMark");
    petMarkTemplate->GetEntity().SetActive(false);
    touchBlock = GetEntity().FindDeep("touchBlock");
    OnClick("Close", &VavezeviEndless::Leave);

    // The end of the filled line is in the middle of the window.
    const float half = distanceBetweenRewards * float(std::max(numberOfRewardsLeft, numberOfRewardsRight)) + margin;
    contentSizeX = 2 * half;
    content->anchorMin.x = content->anchorMax.x = content->pivot.x = 0.5f;
    content->size.x = contentSizeX;
    content->position.x = 0;
    track->value = half / track->step + 0.5f;

    for (Entity* piece : GetEntity().FindDeep("background")->Children()) {
        piece->SetActive(false);
        poolBackgrounds.push_back(piece->Get<Element>());
    }
    MoveBackground(0);
}

void VavezeviEndless::SubscribeProgression() {
    progression = gameController->Progression();
    pets.Init(progression, uniqueCatsInRow, numberOfRewardsRight);
    progression->OnScoreAdded.Add(this, &VavezeviEndless::OnScoreAdded);
    gameController->progressionUI->OnTargetReached.Add(this, &VavezeviEndless::LevelReachedHandler);
    RestoreProgress();
    LevelReachedHandler(0, progression->Level());  // the game may have been closed just when the level was reached
}

/// If the game was closed between a new level and its pet, the player gets the pet now.
void VavezeviEndless::RestoreProgress() {
    const int saved = Preferences::GetInt(LAST_REWARD_LEVEL, -1), level = progression->Level(),
              last = progression->LevelMax();
    constexpr int most = 100;  // a damaged number must not hold up the start
    const bool hadNone = saved < 0;
    if (hadNone && level <= last) return;
    for (int missed = std::max(hadNone ? last + 1 : saved, level - most); missed < level; ++missed) Deliver(missed);
    if (hadNone || pets.TryGetGeneratedReward(level)) Deliver(level);
    Preferences::SetInt(LAST_REWARD_LEVEL, level);
}

void VavezeviEndless::Deliver(int level) {
    if (level <= progression->LevelMax() || pets.IsHandedOut(level)) return;
    DeliveryManager::Instance()
        ->Create(pets.GetOrCreateReward(level), Reward::deliveryTimeSeconds, false, false)
        ->SetPaused(false);
}

Ref<Reward> VavezeviEndless::TryGetGeneratedReward(int level) { return pets.TryGetGeneratedReward(level); }

// ---- new levels ----

void VavezeviEndless::OnScoreAdded() {
    if (GetEntity().Active() && !barAnimation.Running())
        barAnimation = StartRoutine(PlayProgressAnimation(int(placedScore)));
}

void VavezeviEndless::LevelReachedHandler(int, int currentLevel) {
    if (currentLevel > progression->LevelMax()) StartTask(this, CelebrateLater());
}

int VavezeviEndless::NextToCelebrate() {
    int level = std::max(Preferences::GetInt(LAST_REWARD_LEVEL, -1), progression->LevelMax() + 1);
    while (level <= progression->Level() && pets.IsHandedOut(level)) ++level;
    return level;
}

/// Waits until the first road's windows have closed. Levels that were celebrated in the meantime are not celebrated
/// again.
Routine VavezeviEndless::CelebrateLater() {
    AWAIT(QueueUp(SelfOpening::EndlessRoad, &SceneManager2::IsHouseSeen));
    if (NextToCelebrate() <= progression->Level()) UIManager::Instance()->Show<VavezeviEndless>(false);
}

Routine VavezeviEndless::PlayProgressAnimation(int fromScore) {
    if (touchBlock) touchBlock->SetActive(true);
    Tween::To(content, &Element::position, Vec2(0, content->position.y), defaultScreenPosAnimationTime).OnRealTime();
    float shown = float(fromScore);
    while (shown < float(progression->Score())) {
        // Waits while another window is on top.
        while (UIManager::Instance()->CurrentView() != this) AWAIT(NextFrame());
        const int before = int(std::lround(shown));
        shown = std::min(
            {shown + Time::RealDelta() * progressAnimationSpeed, float(progression->Score()), float(before + 1)});
        PlaceRow(shown);
        const int reached = int(std::lround(shown));
        if (reached != before) {
            UpdateMarks(reached);
            const Ref<PetMark>* mark =
                FindFirst(markers, [&](const Ref<PetMark>& one) { return one->Score() == reached; });
            if (mark && !pets.IsHandedOut((*mark)->Level)) AWAIT(Celebrate(*mark));
        }
        AWAIT(NextFrame());
    }
    AWAIT(RealSeconds(1));
    if (touchBlock) touchBlock->SetActive(false);
}

Routine VavezeviEndless::Celebrate(Ref<PetMark> mark) {
    currentMarker = mark;
    const Ref<PetReward> pet = dynamic_cast<PetReward*>(mark->RewardOf().Get());
    Preferences::SetInt(LAST_REWARD_LEVEL, mark->Level);
    levelUpMenu->SetReward(pet, Ref<IVavezevi>(this), false);
    isCelebrating = true;
    levelUpMenu->OnClosed.RemoveAll(this, &VavezeviEndless::LevelUpClosed);
    levelUpMenu->OnClosed.Add(this, &VavezeviEndless::LevelUpClosed);
    UIManager::Instance()->ShowOverlay<LevelUpMenu>();
    while (isCelebrating && levelUpMenu) AWAIT(NextFrame());
}

void VavezeviEndless::HidePet(Ref<PetReward>) {
    if (!currentMarker) return;
    currentMarker->ApplyState(MarkState::Claimed, false);
    currentMarker->HidePet();
}

void VavezeviEndless::PetClaimed(Ref<PetReward> petReward) {
    Ref<PetReward> pet = petReward;
    if (!pet && currentMarker) pet = dynamic_cast<PetReward*>(currentMarker->RewardOf().Get());
    if (!pet || DeliveryManager::Instance()->Get(pet->id())) return;
    const Ref<Delivery> delivery = DeliveryManager::Instance()->Create(pet, Reward::deliveryTimeSeconds, false, false);
    const Ref<DeliveryMenu> menu = UIManager::Instance()->GetView<DeliveryMenu>();
    levelUpMenu->SetDelivery(menu ? menu->GetCard(delivery) : nullptr);
    if (!currentMarker) return;
    currentMarker->SetDelivery(delivery);
    currentMarker->ApplyState(MarkState::Delivered, false);
    currentMarker->UpdateScore(float(currentMarker->Score()), true);
}

/// Does nothing while the row is still moving, because new pets are about to be shown.
void VavezeviEndless::Leave() {
    const Ref<UIManager> views = UIManager::Instance();
    const bool isMoving =
        barAnimation.Running() && placedScore < float(progression->Score()) && views->CurrentView() == this;
    if (!isMoving) views->Hide(Ref<View>(this));
}

void VavezeviEndless::BonusClaimed() {
    gameController->AddScore(
        bonusReward->val,
        {.sample = scoreIconSample, .target = scoreLabel->EntityRef(), .from = GetEntity().FindDeep("adButton")});
}

// ---- the row ----

void VavezeviEndless::OnEnabled() {
    if (touchBlock) touchBlock->SetActive(false);  // the window may have been closed while the row was still moving
    if (!progression) return;
    const int next = NextToCelebrate();
    if (next > progression->Level()) return SetStartScreen(progression->Score());
    // There are levels to celebrate, perhaps the rest of several that another window has interrupted.
    const int start = progression->GetLevelScore(next) - 1;
    SetStartScreen(start);
    barAnimation.Stop();
    barAnimation = StartRoutine(PlayProgressAnimation(start));
}

int VavezeviEndless::LevelFor(int ofScore) const {
    int levelScore = 0;
    return progression->GetLevelForScore(ofScore, levelScore);
}

std::vector<int> VavezeviEndless::CalculateNearbyScores(int level) const {
    std::vector<int> scores;
    for (int near = level - numberOfRewardsLeft + 1; near <= level + numberOfRewardsRight; ++near)
        if (near > progression->LevelMax()) scores.push_back(progression->GetLevelScore(near));
    return scores;
}

void VavezeviEndless::SetStartScreen(int ofScore) {
    for (const Ref<PetMark>& mark : markers) {
        mark->GetEntity().SetActive(false);
        poolMarkers.push_back(mark);
    }
    markers.clear();
    content->position.x = 0;
    placedScore = float(ofScore);
    const std::vector<int> scores = CalculateNearbyScores(LevelFor(ofScore) - 1);
    distanceForOneScore = scores.size() > 1 ? distanceBetweenRewards / float(scores[1] - scores[0]) : 1;
    UpdateMarks(ofScore);
    PlaceRow(float(ofScore));
}

/// Adds marks that come into view and removes those that leave it.
void VavezeviEndless::UpdateMarks(int shownScore) {
    const std::vector<int> scores = CalculateNearbyScores(LevelFor(shownScore) - 1);
    for (size_t i = markers.size(); i-- > 0;) {
        if (Contains(scores, markers[i]->Score())) continue;
        markers[i]->GetEntity().SetActive(false);
        poolMarkers.push_back(markers[i]);
        markers.erase(markers.begin() + long(i));
    }
    for (const int score : scores) {
        const auto isItsMark = [&](const Ref<PetMark>& mark) { return mark->Score() == score; };
        if (std::none_of(markers.begin(), markers.end(), isItsMark)) CreateMarker(score);
    }
    const PetMark* next = nullptr;
    for (const Ref<PetMark>& mark : markers)
        if (mark->Score() > shownScore && (!next || mark->Score() < next->Score())) next = mark.Get();
    for (const Ref<PetMark>& mark : markers) {
        mark->youAreNext = mark.Get() == next;
        mark->UpdateScore(float(shownScore), true);
    }
    scoreLabel->text = std::to_string(shownScore);
}

Ref<PetMark> VavezeviEndless::CreateMarker(int markScore) {
    Ref<PetMark> mark;
    if (poolMarkers.empty()) {
        mark = CloneOf(petMarkTemplate, petMarkTemplate->GetEntity().Parent());
    } else {
        mark = poolMarkers.back();
        poolMarkers.pop_back();
    }
    mark->GetEntity().SetActive(true);
    mark->Level = LevelFor(markScore);
    const Ref<PetReward> reward = pets.GetOrCreateReward(mark->Level);
    mark->Init(markScore, int(placedScore), reward);
    mark->SetDelivery(nullptr);
    mark->ApplyState(pets.IsHandedOut(mark->Level) ? MarkState::Done : MarkState::NotReached, false);
    pets.Use(*reward);
    markers.push_back(mark);
    return mark;
}

void VavezeviEndless::PlaceRow(float shownScore) {
    MoveBackground((shownScore - placedScore) * distanceForOneScore);
    placedScore = shownScore;
    for (const Ref<PetMark>& mark : markers)
        mark->Get<Element>()->position.x = contentSizeX / 2 + distanceForOneScore * (float(mark->Score()) - shownScore);
}

/// Moves the background. Pieces that leave on the left go into the pool and come back on the right.
void VavezeviEndless::MoveBackground(float by) {
    for (const Ref<Element>& piece : usingBackgrounds) piece->position.x -= by;
    while (!usingBackgrounds.empty() && usingBackgrounds.front()->position.x + usingBackgrounds.front()->size.x < 0) {
        usingBackgrounds.front()->GetEntity().SetActive(false);
        poolBackgrounds.push_back(usingBackgrounds.front());
        usingBackgrounds.erase(usingBackgrounds.begin());
    }
    const auto end = [this] {
        return usingBackgrounds.empty() ? 0 : usingBackgrounds.back()->position.x + usingBackgrounds.back()->size.x;
    };
    while (end() < contentSizeX && !poolBackgrounds.empty()) {
        const size_t drawn = size_t(Random::Range(0, int(poolBackgrounds.size())));
        const Ref<Element> piece = poolBackgrounds[drawn];
        poolBackgrounds.erase(poolBackgrounds.begin() + long(drawn));
        piece->position.x = end();
        piece->GetEntity().SetActive(true);
        usingBackgrounds.push_back(piece);
    }
}

}  // namespace Game::Scripts::Davaroz
