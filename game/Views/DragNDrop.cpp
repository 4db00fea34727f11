#include "game/Views/DragNDrop.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/CameraView.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/Common/Utils.h"

REGISTER(DragNDrop)
REGISTER(DragNDropUI, DragNDrop)
REGISTER(DropArea)
REGISTER(ChangeLayerWhileDragUI)

// ---- press, drag, release ----

void DragNDrop::HandlePress() {
    copyDND = nullptr;
    jump = Vec2(0);
    pointerDown = true;
    wasHeld = false;
    holdTimer = dragDelta = 0;
    Grab();
    if (!canBeDragged) return onBreakDragAction();
    if (dragStartsOnTap) StartDrag();
}

void DragNDrop::HandleDrag() {
    dragDelta = DragDelta();
    if (!canBeDragged) return;
    if (pointerDown && !dragging && !dragStartOnHold && dragDelta > DRAG_UNITS) StartDrag();
    if (dragging) Follow();
}

void DragNDrop::StartDrag() {
    if (createCopy) {
        const Ref<Entity> copy = Clone(EntityRef(), GetEntity().Parent());
        copyDND = copy->Get<DragNDrop>();
        copyDND->createCopy = false;
    }
    dragging = pointerDown = true;
    Speaker().OnBeginDrag();
}

void DragNDrop::Follow() { ApplyPosition(copyDND ? copyDND->GetEntity() : GetEntity(), jump); }

void DragNDrop::HandleRelease() {
    if (!pointerDown) return;
    pointerDown = false;
    if (dragging) {
        dragging = false;
        Speaker().OnDrop();
        onCompleteDragAction();
    } else if (!wasHeld && DragDelta() <= CLICK_UNITS) {
        Speaker().onClick.Raise();
    }
    dragDelta = 0;
}

void DragNDrop::HoldOn(float seconds) {
    if (!pointerDown || wasHeld || dragging || dragDelta > DRAG_UNITS) return;
    holdTimer += seconds;
    if (holdTimer < holdThreshold()) return;
    wasHeld = true;
    onHold.Raise();
    if (!dragStartOnHold || !canBeDragged) return;
    StartDrag();
    jump = Vec2(HOLD_JUMP);  // a small jump shows that the element is being dragged
    Follow();
}

// ---- things of the world ----

void DragNDrop::OnFrame() {
    const Ref<CameraView> camera = CameraView::Main();
    if (!camera) return;
    if (Input::PointerPressed() && !Utils::IsBlockedByUI()) {
        const ViewRay ray = camera->RayThroughScreen(Input::PointerPosition());
        CastHit first;
        if (Physics::RayCast(ray.origin, ray.direction, Physics::ANY_DISTANCE, first) && first.entity == EntityRef())
            HandlePress();
    }
    if (pointerDown) HandleDrag();
    if (Input::PointerReleased()) HandleRelease();
    HoldOn(Time::RealDelta());
}

void DragNDrop::Grab() {
    grabbedAt = Input::PointerPosition();
    startPos = GetEntity().Position();
}

float DragNDrop::DragDelta() const { return glm::distance(grabbedAt, Input::PointerPosition()) / Interface::Unit(); }

void DragNDrop::ApplyPosition(Entity& moved, Vec2 shift) {
    const Ref<CameraView> camera = CameraView::Main();
    if (!camera) return;
    const Vec3 seen = camera->ToScreen(startPos);
    const Vec2 pixel = Vec2(seen) + Input::PointerPosition() - grabbedAt + shift * Interface::Unit();
    const ViewRay ray = camera->RayThroughScreen(pixel), before = camera->RayThroughScreen(Vec2(seen));
    const Vec3 forward = camera->GetEntity().Forward();
    const float depth = glm::dot(startPos - before.origin, forward);
    moved.SetPosition(ray.origin + ray.direction * (depth / glm::dot(ray.direction, forward)));
}

// ---- elements of the interface ----

void DragNDropUI::OnPointerDown(PointerEvent& event) {
    touchPos = currPos = event.position;
    HandlePress();
}

void DragNDropUI::OnDrag(PointerEvent& event) {
    currPos = event.position;
    HandleDrag();
    onDrag();
}

void DragNDropUI::OnPointerUp(PointerEvent&) { HandleRelease(); }

void DragNDropUI::Grab() {
    if (const Ref<Element> element = Get<Element>()) startPosition = element->position;
}

float DragNDropUI::DragDelta() const { return glm::distance(touchPos, currPos) / Interface::Unit(); }

void DragNDropUI::ApplyPosition(Entity& moved, Vec2 shift) {
    if (const Ref<Element> element = moved.Get<Element>())
        element->position = startPosition + (currPos - touchPos) / Interface::Unit() + shift;
}

void DragNDropUI::SetTouchTarget(bool isOn) const {
    Ref<Opacity> opacity = Get<Opacity>();
    if (!opacity) opacity = GetEntity().Add<Opacity>();
    opacity->isTouchTarget = isOn;
}

void DragNDropUI::OnBeginDrag() {
    DragNDrop::OnBeginDrag();
    SetTouchTarget(false);
}

void DragNDropUI::OnDrop() {
    DragNDrop::OnDrop();
    dropped = true;
}

// Pointers see the element again only now. In the frame of the drop they must still find the area below it.
void DragNDropUI::OnLateFrame() {
    if (!dropped) return;
    dropped = false;
    SetTouchTarget(true);
}

// ---- where they are dropped ----

void DropArea::OnPointerEnter(PointerEvent& event) {
    const Ref<DragNDrop> dragged = event.pressed ? event.pressed->GetInParents<DragNDrop>() : nullptr;
    if (!dragged || !dragged->IsDragging() || Contains(entered, dragged)) return;
    entered.push_back(dragged);
    dragged->onCompleteDragAction.Add(this, &DropArea::Released);
}

void DropArea::OnPointerExit(PointerEvent&) {
    for (const Ref<DragNDrop>& dragged : entered)
        if (dragged) dragged->onCompleteDragAction.RemoveAll(this, &DropArea::Released);
    entered.clear();
}

void DropArea::Released() {
    const std::vector<Ref<DragNDrop>> dropped = std::exchange(entered, {});
    for (const Ref<DragNDrop>& dragged : dropped) {
        if (!dragged) continue;
        dragged->onCompleteDragAction.RemoveAll(this, &DropArea::Released);
        onDrop(dragged);
    }
}

// ---- above everything ----

void ChangeLayerWhileDragUI::OnStart() {
    const Ref<DragNDrop> dragged = Get<DragNDrop>();
    if (!dragged) return;
    dragged->onBeginDrag.Add(this, &ChangeLayerWhileDragUI::OnBeginDrag);
    dragged->onDrop.Add(this, &ChangeLayerWhileDragUI::OnEndDrag);
}

void ChangeLayerWhileDragUI::OnBeginDrag() {
    constexpr int OVER_ALL = 1500;
    Ref<Canvas> canvas = Get<Canvas>();
    if (!canvas) canvas = GetEntity().Add<Canvas>();
    canvas->order = OVER_ALL;
    canvas->SetEnabled(true);
    Tween::Scale(EntityRef(), Vec3(scale), 0.1f).OnRealTime();
}

void ChangeLayerWhileDragUI::OnEndDrag() {
    if (const Ref<Canvas> canvas = Get<Canvas>()) canvas->SetEnabled(false);
    Tween::StopAllOf(&GetEntity());
    GetEntity().SetLocalScale(Vec3(1));
}
