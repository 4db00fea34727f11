#include "game/Hud/Motions/ScalePanelController.h"

#include "engine/render/CameraView.h"
#include "engine/ui/Canvas.h"

REGISTER(ScalePanelController)
REGISTER(UISynchronizer)

void ScalePanelController::OnStart() {
    const Ref<Element> panel = Get<Element>();
    const Ref<Canvas> above = GetInParents<Canvas>();
    const Ref<Entity> canvas = _mainCanvas ? _mainCanvas : above ? above->EntityRef() : nullptr;
    if (!panel || !canvas || panel->Size().x <= 0) return;
    const Vec2 screen = ScreenSize::Get();
    const float width = panel->Size().x, unit = canvas->Scale().x;
    constexpr float WIDE = 1.7777778f;
    const float share =
        !_needChangeHeight && screen.x / screen.y > WIDE ? _neededWideScreenWidthValue : _neededWidthValue;
    const float factor = width / (share * screen.x);
    GetEntity().SetLocalScale(GetEntity().LocalScale() / (unit * factor));
    if (_needChangeHeight) panel->size = {width, factor * _neededHeightValue * screen.y};
}

void UISynchronizer::OnFrame() {
    if (!targetUIElement) return;
    const Entity& target = targetUIElement->GetEntity();
    Entity& entity = GetEntity();
    if (entity.Position() != target.Position()) entity.SetPosition(target.Position());
    if (entity.Rotation() != target.Rotation()) entity.SetRotation(target.Rotation());
    if (entity.LocalScale() != target.LocalScale()) entity.SetLocalScale(target.LocalScale());
}
