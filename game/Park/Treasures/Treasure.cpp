/*
 * Digs out treasures, pays for them and hides them again. Dig lowers a treasure's health frame by
 * frame and shows the matching look; at zero it reports to the TreasureManager and then to the
 * digger. The manager does not destroy a found treasure but moves it to another free spot and
 * resets it. The list spawnPoints holds the spots that can still be drawn, so it shrinks and grows
 * during play.
 */
#include "game/Park/Treasures/Treasure.h"

#include <cmath>

#include "engine/render/CameraView.h"
#include "engine/tween/Tween.h"
#include "game/Affection/AffectionManager.h"
#include "game/Economy/CurrencyManager.h"
#include "game/Effects/FlyingCoins.h"
#include "game/Sound/SoundManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(Treasure, Interactable)
REGISTER(TreasureManager)

void Treasure::OnInteract(IInteractAbility&) { Log::Info(this, "[Dig] On start dig"); }

// Called when the entity is enabled, and also by TreasureCollected, because a treasure that is
// moved while active is not enabled anew.
void Treasure::Init() {
    health = 1;
    ApplyState(0);
}

void Treasure::ApplyState(int s) {
    state = s;
    for (int i = 0; i < int(states.size()); ++i)
        if (states[size_t(i)]) states[size_t(i)]->SetActive(i == s);
}

// With 3 stages, health 0.9 gives 0, 0.5 gives 1 and 0.3 gives 2. Full health gives -1, which Dig
// passes over.
int Treasure::StageAt(float health, int stages) { return stages - 1 - int(health * float(stages)); }

/// Turns the chest to the camera. The mound looks the same from all sides.
void Treasure::FaceCamera() {
    const Ref<CameraView> camera = CameraView::Main();
    const Vec3 towards = camera ? AlongGround(camera->GetEntity().Position() - GetEntity().Position()) : Vec3(0);
    // With the camera almost straight above there is no usable direction, and the chest keeps its
    // turn.
    if (glm::length(towards) > 0.1f) GetEntity().SetRotation(LookRotation(towards));
}

Routine Treasure::Dig(float speed, Callback<> onDone) {
    while (health > 0) {
        health -= speed * Time::Delta();
        // The last step may overshoot zero. With 3 stages a health of -0.4 would give stage 3,
        // which is past the last look.
        const int stage = StageAt(std::max(health, 0.0f), int(states.size()));
        if (stage != state && stage >= 0) {
            // Only on leaving the first look, so the chest does not turn again while it is being
            // dug out.
            if (state == 0) FaceCamera();
            ApplyState(stage);
        }
        co_await NextFrame();
    }
    // The manager comes first, so by the time onDone runs the treasure may already lie elsewhere
    // with full health. The loop above has ended by then and does not go on with it.
    if (const Ref<TreasureManager> manager = TreasureManager::Current()) manager->TreasureCollected(this);
    onDone();
}

// ---- where they lie ----

void TreasureManager::Check(ContentCheck& check) const {
    check.Needs(treasureTemplate, "treasureTemplate");
    check.Needs(minReward, "minReward");
    check.Needs(maxReward, "maxReward");
}

void TreasureManager::Generate() {
    // Creates only what is lacking; treasures beyond maxTreasures are switched off, not destroyed.
    while (int(spawnedTreasures.size()) < maxTreasures)
        spawnedTreasures.push_back(CloneOf(treasureTemplate, EntityRef()));
    for (int i = 0; i < int(spawnedTreasures.size()); ++i)
        if (i < maxTreasures)
            PlaceTreasure(spawnedTreasures[size_t(i)]);
        else
            spawnedTreasures[size_t(i)]->GetEntity().SetActive(false);
}

void TreasureManager::PlaceTreasure(const Ref<Treasure>& treasure) {
    if (spawnPoints.empty()) return;
    const size_t drawn = size_t(Random::Range(0, int(spawnPoints.size())));
    const Ref<Entity> spot = spawnPoints[drawn];
    // Taken out of the list, so that the next draw cannot give the same spot to another treasure.
    spawnPoints.erase(spawnPoints.begin() + long(drawn));
    treasure->GetEntity().SetPlace(spot->Position(), spot->Rotation());
    treasure->GetEntity().SetActive(true);
    treasure->spawnPoint = spot;
}

void TreasureManager::LeaveOpened(const Entity& treasure) const {
    constexpr float SHOWN = 2.6f, SHRINKING = 0.3f;  // seconds
    if (!openedTemplate) return;
    const Ref<Entity> chest = Clone(openedTemplate, treasure.Position(), treasure.Rotation());
    // The chest stands for 2.6 seconds, shrinks for 0.3 and is destroyed at 2.9, just when it has
    // vanished.
    Tween::Scale(chest, Vec3(0), SHRINKING).With(Ease::InBack).After(SHOWN);
    DestroyLater(chest, SHOWN + SHRINKING);
}

void TreasureManager::TreasureCollected(const Ref<Treasure>& treasure) {
    using namespace Corvale::Master;
    constexpr float OVER_THE_DIGGER = 1.3f;  // metres
    // Not free yet, so that the treasure does not get the same spot again.
    const Ref<Entity> oldSpot = treasure->spawnPoint;
    // Must come before PlaceTreasure, because it copies the position where the treasure still
    // lies.
    LeaveOpened(treasure->GetEntity());
    PlaceTreasure(treasure);
    treasure->Init();
    if (oldSpot) spawnPoints.push_back(oldSpot);

    // Both limits can be drawn: with 5 and 10 the reward is 5 to 10 coins.
    const int reward = GetReward();
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Coin, float(reward));
    FlyingCoinsManager::Instance()->FlyCoins();
    SoundManager::Instance()->PlayUiSound(AudioClipID::points_collect);
    // The old spot carries the text, since the treasure itself has already moved away.
    if (oldSpot)
        AffectionManager::Instance()->PlayEmoji(oldSpot, coinSprite, "+" + std::to_string(reward), OVER_THE_DIGGER);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_meta_activities", "qr_treasure");
}
