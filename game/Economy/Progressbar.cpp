#include "game/Economy/Progressbar.h"

#include <algorithm>
#include <cmath>

REGISTER(Progressbar)
REGISTER(MaskProgressbar)
REGISTER(ProgressBarArrow)

void Progressbar::SetValue(float val, bool instant) {
    value = std::clamp(val, min, max);
    if (instant) {
        displayValue = prevFill = value;
        Draw();
    }
    currSpeed = std::max(fillSpeed, value - displayValue);
}

void Progressbar::OnFrame() {
    displayValue = std::min(displayValue + currSpeed * (unscaledTime ? Time::RealDelta() : Time::Delta()), value);
    Draw();
}

void Progressbar::Draw() {
    const float share = max > min ? Clamp01((displayValue - min) / (max - min)) : 0;
    const float fill = std::min(fillMin + (fillMax - fillMin) * share, fillMax);
    if (progressbar) progressbar->fill = fill;
    const bool isFullNow = fill == fillMax && fill > prevFill;
    prevFill = fill;
    if (isFullNow) onFullFill();
}

void FadingArrow::Step(bool isMoving, float seconds) {
    const float duration = isMoving ? showDuration : hideDuration;
    alpha = duration > 0 ? Clamp01(alpha + (isMoving ? seconds : -seconds) / duration) : isMoving ? 1.0f : 0.0f;
}

void MaskProgressbar::SetValue(float val, bool forceSet) {
    if (val == value && !forceSet) return;
    value = _value = val;
    if (!mask) mask = GetInChildren<Mask>(true);
    Apply();
}

void MaskProgressbar::OnEnabled() {
    if (!mask) mask = GetInChildren<Mask>(true);
    fading = {showDuration, hideDuration, imgArrow ? imgArrow->color.a : 0};
    Apply();
}

Color MaskProgressbar::ColorAt(float share) const {
    const auto blend = [share](Color from, Color to, float low, float high) {
        return Blend(from, to, high > low ? (share - low) / (high - low) : 1);
    };
    if (share > colorPoints.z) return highColor;
    if (share > colorPoints.y) return blend(midColor, highColor, colorPoints.y, colorPoints.z);
    if (share > colorPoints.x) return blend(lowColor, midColor, colorPoints.x, colorPoints.y);
    return lowColor;
}

void MaskProgressbar::Apply() {
    if (bar) bar->color = ColorAt(value);
    const Ref<Element> rectangle = mask ? mask->Get<Element>() : nullptr;
    if (rectangle) mask->padding.z = rectangle->Size().x * (1 - value);
}

void MaskProgressbar::OnFrame() {
    value = _value;
    Apply();  // the rectangle follows the screen's size, and so does the hidden part
    if (!arrow || !mask) return;
    const float padding = mask->padding.z;
    const bool isMoving = padding != prevPadding;
    fading.Step(isMoving, Time::RealDelta());
    if (isMoving) arrow->position = {-padding, 0};
    prevPadding = padding;
    if (imgArrow) imgArrow->color.a = fading.alpha;
}

void ProgressBarArrow::OnFrame() {
    if (!arrow || !bar) return;
    fading.showDuration = showDuration;
    fading.hideDuration = hideDuration;
    const bool isMoving = bar->fill != prevValue;
    fading.Step(isMoving, Time::Delta());
    if (imgArrow) imgArrow->color.a = fading.alpha;
    if (!isMoving) return;
    prevValue = bar->fill;
    const Vec3 center = bar->GetEntity().Position();
    const float radius = radiusPoint ? glm::distance(radiusPoint->Position(), center) : 0;
    const float degrees = shift - 360 * bar->fill, angle = glm::radians(degrees);
    arrow->SetPosition(center + Vec3(std::cos(angle), std::sin(angle), 0) * radius);
    arrow->SetLocalEuler({0, 0, degrees + 90});
}
