#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"

/// A clock that counts down over a thing in the world. It faces the player and gets larger with the distance, so that
/// it stays readable. Walls hide it.
class WorldTimerView final : public Component {
public:
    void Show();
    void Hide();
    void SetRemainingTime(TimeSpan remaining);
    /// Raised when the clock has appeared, and when it begins to disappear.
    Event<> OnShow, OnHide;

    /// The scale for a distance in metres.
    static float ScaleAt(float distance, float scaleFactor, float maximumScale);

    void OnCreated() override { initialScale = GetEntity().LocalScale(); }
    void OnLateFrame() override;
    void Check(ContentCheck& check) const override { check.Needs(timeText, "timeText"); }

    // Set in the scene.
    float maximumScale = 3;
    Ref<Entity> root;  // grows when the clock appears, shrinks when it disappears
    Ref<Label> timeText;
    float scaleFactor = 5;  // metres up to which the size stays the same, and after which it has doubled
    Vec3 deltaRot{0};       // degrees, added after turning it to the player
    FIELDS(maximumScale, root, timeText, scaleFactor, deltaRot)

private:
    static constexpr float SECONDS = 0.2f;
    void SwitchOff() { GetEntity().SetActive(false); }
    Ref<CameraView> cam;
    Vec3 initialScale{1};
    Tween scaleTweener;
    int shownSeconds = -1;
};
