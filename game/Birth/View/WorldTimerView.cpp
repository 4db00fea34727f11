#include "game/Birth/View/WorldTimerView.h"

#include <algorithm>

#include "game/Birth/View/PanelParts.h"
#include "game/Common/InSight.h"
#include "game/Common/SceneObject.h"

REGISTER(WorldTimerView)

void WorldTimerView::Show() {
    scaleTweener.Finish();  // if the clock was disappearing, this ends that and switches it off
    GetEntity().SetActive(true);
    if (root) {
        root->SetLocalScale(Vec3(0.001f));
        scaleTweener = Tween::Scale(root, Vec3(1), SECONDS).With(Ease::OutBack);
    }
    OnShow();
}

void WorldTimerView::Hide() {
    if (!GetEntity().ActiveSelf()) return;
    scaleTweener.Finish();
    if (root)
        scaleTweener = Tween::Scale(root, Vec3(0.001f), SECONDS).Then(Callback<>(this, &WorldTimerView::SwitchOff));
    else
        SwitchOff();
    OnHide();
}

void WorldTimerView::SetRemainingTime(TimeSpan remaining) {
    const int seconds = int(remaining.TotalSeconds());
    if (seconds == shownSeconds) return;
    shownSeconds = seconds;
    timeText->text = TimerView::TextOf(remaining);
}

float WorldTimerView::ScaleAt(float distance, float scaleFactor, float maximumScale) {
    return std::min(std::max(distance - scaleFactor, 0.0f) / scaleFactor + 1, maximumScale);
}

void WorldTimerView::OnLateFrame() {
    if (!cam) {
        const Ref<Entity> eyes = SceneObject::Find<Entity>("PlayerCamera");
        cam = eyes ? eyes->Get<CameraView>() : CameraView::Main();
    }
    if (!cam) return;
    const Vec3 eye = cam->GetEntity().Position(), way = eye - GetEntity().Position();
    const float scale = ScaleAt(glm::length(way), scaleFactor, maximumScale);
    GetEntity().SetLocalScale(initialScale * (IsInSight(eye, GetEntity().Position(), &GetEntity()) ? scale : 0));
    GetEntity().SetRotation(LookRotation(Normalized(way)) * FromEuler(deltaRot));
}
