#pragma once
#include <map>
#include <memory>
#include <string>

/// A named counter. It can count time by itself, save itself and start anew every day.
class Tracker {
public:
    explicit Tracker(std::string key) : Key(std::move(key)) {}

    // Switch on what the counter does by itself. Each returns the same tracker, so that calls can be chained.
    Tracker& AddTimer() { return isTimer = true, *this; }                        // grows by the frame time
    Tracker& AddPeriodicSave() { return isSaved = isSavedOften = true, *this; }  // once a minute
    Tracker& AddOnIncrementalSave() { return isSaved = isSavedAtOnce = true, *this; }
    Tracker& AddDailyReset() { return isResetDaily = true, *this; }  // checked when the game starts

    const std::string Key;
    float Value = 0;

private:
    friend class TrackingService;
    void Initialize();
    void Update(float deltaTime);
    void Load();
    void Save();

    bool isTimer = false, isSaved = false, isSavedOften = false, isSavedAtOnce = false, isResetDaily = false;
    float timeElapsed = 0;  // since the last periodic save
};

/// All counters of the game by name. An unknown name creates a counter that is saved.
class TrackingService {
public:
    static Tracker& AddTracker(const std::string& key);
    /// Loads the saved values.
    static void Initialize();

    static float GetValue(const std::string& key) { return Known(key).Value; }
    static void SetValue(const std::string& key, float value);
    static void IncrementValue(const std::string& key, float delta) { SetValue(key, GetValue(key) + delta); }

    static void Update(float deltaTime);
    static void SaveAll();

private:
    static Tracker& Known(const std::string& key);
    static inline std::map<std::string, std::unique_ptr<Tracker>> trackers;
};
