/*
 * Places a bubble beside a target element and sizes bubble and text by the chosen mode. The pivot
 * drives the layout: it decides the side of the target, the direction of the offset and the turn
 * of the tip. Prepare() has to run first, since it fetches the element that the other methods
 * change. The setters store a value and then lay out again, which moves nothing until a target is
 * set.
 */
#include "general/Tooltips/Tooltip.h"

REGISTER(Module::General::Tooltips::Tooltip)

namespace Module::General::Tooltips {

namespace {

bool IsEdge(float share) { return share == 0 || share == 1; }
bool IsInside(float share) { return share > 0 && share < 1; }

}  // namespace

// Exactly one coordinate must be 0 or 1 and the other strictly between. So (0, 1) fails as a
// corner and (0.5, 0.5) as an inner point. The comparison is exact: 0.999 is no edge.
bool IsPivotValid(Vec2 pivot) {
    return (IsEdge(pivot.x) && IsInside(pivot.y)) || (IsEdge(pivot.y) && IsInside(pivot.x));
}

Vec2 OrientationToPivot(Orientation orientation) {
    switch (orientation) {
        case Orientation::Below: return {0.5f, 1};
        case Orientation::Left: return {1, 0.5f};
        case Orientation::Right: return {0, 0.5f};
        default: return {0.5f, 0};
    }
}

std::optional<Orientation> PivotToOrientation(Vec2 pivot) {
    if (!IsPivotValid(pivot)) return std::nullopt;
    // The bubble lies opposite to the edge that touches: with x = 0 its left edge faces the
    // target, so it is on the right.
    if (IsEdge(pivot.x)) return pivot.x == 0 ? Orientation::Right : Orientation::Left;
    return pivot.y == 0 ? Orientation::Above : Orientation::Below;
}

void Tooltip::Prepare() {
    rectTransform = Get<Element>();
    SetUseTip(useTip);
    Initialize();
}

void Tooltip::Initialize() {
    // Drops whatever the setters changed in settings since the last call.
    settings = defaultSettings;
    ReCalculateSize();
    RecalculatePosition();
}

void Tooltip::SetUseTip(bool use) {
    if (use && !tip) Log::Warning(this, "Tooltip doesn't have tip. \"UseTip\" set to false.");
    useTip = use && tip;
    // The part of the tip below its own pivot: a height of 20 with a pivot of 0.5 gives 10.
    tipLength = tip ? tip->Size().y * tip->pivot.y : 0;
    if (tip) tip->GetEntity().SetActive(useTip);
}

void Tooltip::SetText(const std::string& text) {
    if (textObject) textObject->text = text;
    RecalculatePosition();
}

void Tooltip::SetTarget(Ref<Element> newTarget) {
    target = newTarget;
    RecalculatePosition();
}

void Tooltip::SetPivot(Vec2 newPivot) {
    if (!IsPivotValid(newPivot)) return Log::Error(this, Format("Wrong pivot $({0}, {1})!", newPivot.x, newPivot.y));
    pivot = newPivot;
    rectTransform->pivot = pivot;
    RecalculatePosition();
}

void Tooltip::ReCalculateSize() {
    if (settings.autosize == AutoSizeSettings::Custom) return;
    const bool fitsBubble = settings.autosize == AutoSizeSettings::RectSize;
    const bool fitsText = settings.autosize == AutoSizeSettings::TextSize;
    if (const Ref<SizeFitter> fitter = Get<SizeFitter>()) fitter->SetEnabled(fitsBubble);
    if (const Ref<Group> group = Get<Group>()) group->fillsWidth = group->fillsHeight = !fitsBubble;
    // With RectSize the fitter is on instead, and settings.size is not used.
    if (!fitsBubble) rectTransform->SetSize(settings.size);
    if (!textObject) return;
    textObject->smallestSize = fitsText ? 1.0f : 0.0f;
    // The cast drops the fraction, so 18.7 becomes 18.
    if (!fitsText) textObject->size = float(int(settings.textSize));
}

void Tooltip::RecalculatePosition() {
    const std::optional<Orientation> side = PivotToOrientation(pivot);
    const Ref<Entity> parent = GetEntity().Parent();
    if (!side || !target) return;
    const float away = settings.targetOffset + tipLength;
    Vec2 offset(0);
    // Pushes away from the target along the axis of the touching edge only. For the pivot (0.5,
    // 1), a targetOffset of 10 and a tipLength of 5, the offset is (0, -15).
    if (IsEdge(pivot.x)) offset.x = pivot.x == 1 ? -away : away;
    if (IsEdge(pivot.y)) offset.y = pivot.y == 1 ? -away : away;
    if (useTip) {
        // A new Orientation value needs an entry here, as the enum's number is the index.
        constexpr float turns[] = {0, -180, -270, -90};  // in the order of Orientation
        tip->GetEntity().SetLocalRotation(FromAxis(FORWARD, turns[int(*side)]));
        tip->anchorMin = tip->anchorMax = pivot;
        tip->position = Vec2(0);
    }
    const Vec3 middle = target->GetEntity().PointToWorld(Vec3(target->LowCorner() + target->Size() / 2.0f, 0));
    // The offset is added after the conversion, so it counts in the parent's units. Without a
    // parent the world position is used as it is.
    const Vec2 place = Vec2(parent ? parent->PointToLocal(middle) : middle) + offset;
    rectTransform->GetEntity().SetLocalPosition(Vec3(place, 0));
}

}  // namespace Module::General::Tooltips
