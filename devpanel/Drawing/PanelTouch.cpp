#include "devpanel/Drawing/PanelTouch.h"

#include "devpanel/DevMenuSettings.h"
#include "engine/render/CameraView.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::PanelTouch)

PanelTouch::Finger PanelTouch::finger;

static Vec2 FromUpperLeft(Vec2 place) { return {place.x, ScreenSize::Get().y - place.y}; }

void PanelTouch::OnCreated() {
    const Ref<Element> element = GetEntity().Add<Element>();
    element->anchorMin = Vec2(0), element->anchorMax = Vec2(1), element->size = Vec2(0);
    GetEntity().Add<Image>()->color = DevMenuSettings::Instance()->backgroundColor;
}

void PanelTouch::SetLowerEdge(float share) { Get<Element>()->anchorMin.y = share; }

void PanelTouch::OnDisabled() { finger = {}; }

void PanelTouch::OnPointerDown(PointerEvent& event) {
    finger.place = FromUpperLeft(event.position);
    finger.isDown = finger.wasPressed = true;
}
void PanelTouch::OnPointerUp(PointerEvent& event) {
    finger.place = FromUpperLeft(event.position);
    finger.isDown = false;
}
void PanelTouch::OnDrag(PointerEvent& event) { finger.place = FromUpperLeft(event.position); }
void PanelTouch::OnPointerScroll(PointerEvent& event) {
    finger.place = FromUpperLeft(event.position);
    finger.scroll += event.scroll;
}

}  // namespace Probeway::DevPanel
