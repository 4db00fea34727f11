#include "game/Hud/Fitters/Fitters.h"

#include <algorithm>

#include "engine/render/CameraView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/Common/Utils.h"

REGISTER(CSFitter)
REGISTER(CustomContentFitter)
REGISTER(FitAnchors)
REGISTER(HorizontalFitter)
REGISTER(ScaleFitter)
REGISTER(Scaler)
REGISTER(ARScaler)

namespace {

/// Writes only a change, because each write costs a layout.
void SetLocalScaleOnce(Entity& entity, Vec3 scale) {
    if (entity.LocalScale() != scale) entity.SetLocalScale(scale);
}

}  // namespace

// ---- sizes ----

void CSFitter::SendLogMessage(const std::string& message) const {
    if (isLog) MyDebug::Log(message, this);
}

void CSFitter::Fit() {
    if (!content || !parentOfElements) return;
    const int along = isHorizontal ? 0 : 1;
    float total = 0;
    for (const Entity* child : parentOfElements->Children())
        if (const Ref<Element> element = child->Get<Element>();
            element && child->ActiveSelf() && !Contains(skip, element))
            total += element->Size()[along] + spacing;
    if (total > 0) total += add;
    const Ref<Entity> above = content->GetEntity().Parent();
    const Ref<Element> parentRT = above ? above->Get<Element>() : nullptr;
    if (minSize > 0) total = std::max(total, minSize);
    if (minSize == 0 && parentRT) total = std::max(total, parentRT->Size()[along]);
    const float current = content->Size()[along];
    if (isLog) SendLogMessage(Format("Size {0} {1}", total, int(current)));
    if (int(total) == int(current)) return;
    content->size[along] += total - current;
    if (group) group->Arrange();
}

void CustomContentFitter::RefreshTransformSize(Entity& entity) {
    RectBounds bounds;
    const Ref<CustomContentFitter> fitter = entity.Get<CustomContentFitter>();
    const Ref<Group> column = fitter ? entity.Get<Group>() : nullptr;
    for (size_t i = 0; i < entity.Children().size(); ++i) {
        Entity& child = *entity.Children()[i];
        const Ref<Element> element = child.Get<Element>();
        if (!element || !child.ActiveSelf()) continue;
        RefreshTransformSize(child);
        if (!fitter) continue;
        if (column) column->Arrange();
        bounds.Encapsulate({element->position.x, -element->position.y}, element->size);
    }
    const Ref<Element> own = entity.Get<Element>();
    if (!fitter || !own) return;
    bounds.Encapsulate(Vec2(0), fitter->_baseSize);
    own->size = bounds.max - bounds.min;
}

void FitAnchors::DoTheJob() {
    const Ref<Element> own = Get<Element>();
    if (!fitter || !own) return;
    const Vec2 now = own->Size(), area = now - own->size;
    if (now.y <= 0 || area.y <= 0) return;
    const bool isTooWide = (now.x + addWidth) / now.y > area.x / area.y;
    const Vec2 wanted(0, isTooWide ? (area.x - addWidth) / fitter->ratio - area.y : 0);
    if (own->size == wanted) return;
    own->size = wanted;
    Interface::Layout(EntityRef());
}

void HorizontalFitter::OnStart() {
    for (const Entity* child : GetEntity().Children())
        if (const Ref<Element> element = child->Get<Element>()) children.push_back(element);
    Fit();
    StartRoutine(FitEveryFrame());
    wasStarted = true;
}

Routine HorizontalFitter::FitEveryFrame() {
    while (true) {
        AWAIT(EndOfFrame());
        Fit();
    }
}

void HorizontalFitter::OnLateFrame() {
    if (!wasStarted) Fit();
}

void HorizontalFitter::Fit() {
    if (!target) return;
    float width = addValue;
    for (const Ref<Element>& child : children)
        if (child) width += child->Size().x;
    if (target->size.x != width) target->size.x = width;
}

// ---- scales ----

void ScaleFitter::LogErrorMessager(const std::string& message) const {
    if (isLogMessage) MyDebug::LogError(message, this);
}

void ScaleFitter::OnStart() {
    const Ref<Canvas> above = GetInParents<Canvas>();
    if (!canvas && above) canvas = above->EntityRef();
    if (canvas) canvasScale = 1.0f / canvas->LocalScale();
}

void ScaleFitter::OnFrame() {
    if (!container || !content) return;
    const Vec2 room = container->Size(), needed = content->Size() * content->GetEntity().LocalScale().x;
    if (needed.x <= 0 || needed.y <= 0) return;
    float wanted = std::min(room.x / needed.x, room.y / needed.y);
    if (isLogMessage) LogErrorMessager(Format("Target scale {0} {1} {2}", wanted, Vec3(room, 0), Vec3(needed, 0)));
    wanted = std::clamp(wanted, scaleRange.x, std::max(scaleRange.x, scaleRange.y));
    Entity& entity = container->GetEntity();
    const Vec3 present = entity.Scale() * canvasScale;
    if (present.x == wanted || present.x == 0) return;
    const Vec3 scale = entity.LocalScale() * wanted / present;
    if (isLogMessage) LogErrorMessager(Format("{0} {1} {2}", present, entity.LocalScale(), scale));
    entity.SetLocalScale(scale);
}

float Scaler::AR() { return ScreenSize::Get().x / ScreenSize::Get().y; }

void Scaler::OnFrame() {
    const float missing = (BaseAR - AR()) / (BaseAR - MinimalAR);
    SetLocalScaleOnce(GetEntity(), Vec3(missing > 0 ? maxScale - (1 - minScale) * missing : 1));
}

void ARScaler::SetScale() {
    const auto ratioOf = [](const ScaleReference& reference) {
        return reference.aspectRatio.x / reference.aspectRatio.y;
    };
    const float low = ratioOf(minAR), high = ratioOf(maxAR);
    prevAR = Scaler::AR();
    const float share = high == low ? 1 : 1 - (high - prevAR) / (high - low);
    SetLocalScaleOnce(GetEntity(), Vec3(Blend(minAR.scale, maxAR.scale, share), 1));
}
