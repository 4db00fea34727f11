#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "game/Common/WallBefore.h"

/// Time that runs down over a thing. It faces the player and grows with the distance, so that it stays readable;
/// behind a wall it isn't seen.
class WorldTimerView final : public Component {
public:
    void Show();
    void Hide();
    void SetRemainingTime(TimeSpan remaining);
    /// It has come; it begins to go.
    Event<> OnShow, OnHide;

    /// How much larger it is shown from that many metres away.
    static float ScaleAt(float distance, float scaleFactor, float maximumScale);

    void OnCreated() override { initialScale = GetEntity().LocalScale(); }
    void OnLateFrame() override;
    void Check(ContentCheck& check) const override { check.Needs(timeText, "timeText"); }

    // Set in the scene.
    float maximumScale = 3;
    Ref<Entity> root;  // grows when it comes, shrinks when it goes
    Ref<Label> timeText;
    float scaleFactor = 5;  // metres from which on it grows, and in which it doubles
    Vec3 deltaRot{0};       // on top of facing the player, degrees
    FIELDS(maximumScale, root, timeText, scaleFactor, deltaRot)

private:
    static constexpr float SECONDS = 0.2f;
    void SwitchOff() { GetEntity().SetActive(false); }
    Ref<CameraView> cam;
    WallBefore wall;
    Vec3 initialScale{1};
    Tween scaleTweener;
    int shownSeconds = -1;
};
