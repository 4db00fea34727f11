#include "game/World/ClearHedge.h"

#include <cmath>

#include "engine/render/CameraView.h"
#include "engine/render/ModelRenderer.h"

REGISTER(ClearHedge)

void ClearHedge::OnLateFrame() {
    constexpr float CLEAR = 0.85f;
    const Ref<CameraView> view = CameraView::Main();
    const auto side = [this](const Entity& one) { return glm::dot(one.Position() - GetEntity().Position(), GetEntity().Forward()); };
    const bool isBetween = view && view->follows && side(view->GetEntity()) * side(*view->follows) < 0;
    const float wanted = isBetween ? CLEAR : 0;
    if (clearness == wanted) return;
    clearness = std::abs(clearness - wanted) < 0.01f ? wanted : Blend(clearness, wanted, 10 * Time::Delta());
    if (const Ref<ModelRenderer> hedge = Get<ModelRenderer>()) hedge->SetFloat("_Transparency", clearness);
}
