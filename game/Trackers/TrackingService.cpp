#include "game/Trackers/TrackingService.h"

#include "game/Saving/SaveHolder.h"

namespace {
constexpr float SaveInterval = 60;
}

void Tracker::Load() {
    if (isSaved) Value = SaveHolder::SaveService()->GetFloat(Key + "_Save", 0);
}
void Tracker::Save() {
    if (isSaved) SaveHolder::SaveService()->SetFloat(Key + "_Save", Value);
}

void Tracker::Initialize() {
    Load();
    if (!isResetDaily) return;
    const std::string dayKey = Key + "_last_day";
    const int today = Calendar::Now().DayOfYear();
    if (SaveHolder::SaveService()->GetInt(dayKey, 0) == today) return;
    Value = 0;
    Save();  // saved together with the day; otherwise yesterday's value would come back if the game is killed
    SaveHolder::SaveService()->SetInt(dayKey, today);
}

void Tracker::Update(float deltaTime) {
    if (isTimer) Value += deltaTime;
    if (!isSavedOften) return;
    timeElapsed += deltaTime;
    if (timeElapsed < SaveInterval) return;
    Save();
    timeElapsed = 0;
}

Tracker& TrackingService::AddTracker(const std::string& key) {
    std::unique_ptr<Tracker>& tracker = trackers[key];
    if (!tracker) tracker = std::make_unique<Tracker>(key);
    return *tracker;
}

Tracker& TrackingService::Known(const std::string& key) {
    const auto found = trackers.find(key);
    if (found != trackers.end()) return *found->second;
    Tracker& tracker = AddTracker(key).AddOnIncrementalSave();
    tracker.Load();
    return tracker;
}

void TrackingService::Initialize() {
    for (const auto& [key, tracker] : trackers) tracker->Initialize();
}

void TrackingService::SetValue(const std::string& key, float value) {
    Tracker& tracker = Known(key);
    tracker.Value = value;
    if (tracker.isSavedAtOnce) tracker.Save();
}

void TrackingService::Update(float deltaTime) {
    for (const auto& [key, tracker] : trackers) tracker->Update(deltaTime);
}

void TrackingService::SaveAll() {
    for (const auto& [key, tracker] : trackers) tracker->Save();
    SaveHolder::SaveService()->Save();
}
