#pragma once
#include <map>
#include <memory>
#include <string>

/// A named number that counts itself: it may follow the clock, remember itself and begin anew every day.
class Tracker {
public:
    explicit Tracker(std::string key) : Key(std::move(key)) {}

    // What it does by itself; each answers the same tracker.
    Tracker& AddTimer() { return isTimer = true, *this; }                        // grows by the frame time
    Tracker& AddPeriodicSave() { return isSaved = isSavedOften = true, *this; }  // once a minute
    Tracker& AddOnIncrementalSave() { return isSaved = isSavedAtOnce = true, *this; }
    Tracker& AddDailyReset() { return isResetDaily = true, *this; }  // looked at when the game starts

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

/// Every tracker of the game by its name. A name that nobody registered is a saved number.
class TrackingService {
public:
    static Tracker& AddTracker(const std::string& key);
    /// Brings the saved values back.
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
