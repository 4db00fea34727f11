#include "game/Park/ClearView.h"

#include <array>
#include <cmath>

#include "engine/physics/Physics.h"
#include "engine/render/CameraView.h"

REGISTER(ClearView)

void ClearView::Find() {
    static const uint32_t SOLID = ~Layers::Mask({"Player", "Pets", "PlayerBarrier"});
    constexpr float CHEST = 1, BODY = 0.2f;  // metres; the cast is slimmer than the body, which may touch what stands beside it
    const Ref<CameraView> view = Get<CameraView>();
    if (!view || !view->follows) return;
    const Vec3 from = view->follows->Position() + UP * CHEST, way = GetEntity().Position() - from;
    std::array<CastHit, 8> hits;
    const int count = Physics::SphereCast(from, BODY, way, glm::length(way), hits, SOLID, Triggers::Ignore);
    for (int i = 0; i < count; ++i) {
        const Ref<ModelRenderer> model = hits[size_t(i)].entity->Get<ModelRenderer>();
        if (!model) continue;
        Thing* known = FindFirst(things, [&](const Thing& one) { return one.model == model; });
        if (!known) known = &things.emplace_back(Thing{model});
        known->isBetween = true;
    }
}

void ClearView::OnLateFrame() {
    constexpr float CLEAR = 0.85f;
    for (Thing& one : things) one.isBetween = false;
    Find();
    for (Thing& one : things) {
        const float wanted = one.isBetween ? CLEAR : 0;
        if (!one.model || one.clearness == wanted) continue;
        one.clearness = std::abs(one.clearness - wanted) < 0.01f ? wanted : Blend(one.clearness, wanted, 10 * Time::Delta());
        one.model->SetFloat("_Transparency", one.clearness);
    }
    std::erase_if(things, [](const Thing& one) { return !one.model || (!one.isBetween && one.clearness == 0); });
}
