#pragma once
#include "engine/Prelude.h"

/// The glimmer round an activity that waits to be unlocked. It begins when a new player knows the house a little.
struct RewardActivityHighlight {
    /// Switches the glimmer with the feature from now on, until the owner is destroyed.
    void Init(const Object* owner);
    void Release();
    void SetActive(bool active);
    bool IsActive() const { return isActive; }
    void SetIntensiveHighlight(bool intensive);
    bool IsIntensiveHighlight() const { return isIntensiveHighlight; }

    static void SetEnabled(bool enabled);
    static bool IsFeatureEnabled() { return isFeatureEnabled; }
    static inline Event<bool> OnFeatureEnabled;

    // Set in the scene; may be absent.
    Ref<Entity> intensiveHighlight;  // while a pet wishes for it
    Ref<Entity> unintensiveHighlight;
    FIELDS(intensiveHighlight, unintensiveHighlight)

private:
    void Refresh() const;
    static inline bool isFeatureEnabled = true;
    bool isActive = false, isIntensiveHighlight = false;
    Callback<bool> listening;
};

/// Lets activities glimmer from a certain number of fulfilled wishes on, counted over all runs.
class RewardActivityHighlightEnabler final : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

    int wishesCount = 3;
    FIELDS(wishesCount)

private:
    static constexpr const char* COUNT_KEY = "highlight_completed_wishes_count";  // in the preferences
    void CountWish();
    bool IsReached() const;
};
