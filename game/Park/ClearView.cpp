#include "game/Park/ClearView.h"

#include <array>
#include <cmath>

#include "engine/physics/Physics.h"
#include "engine/render/CameraView.h"

REGISTER(ClearView)

/// Whether the line from one point to the other, in the shape's own space, leads through it.
static bool LeadsThrough(const RecipeShape& shape, Vec3 from, Vec3 to) {
    constexpr float SLIM = 0.02f;  // metres; what is slimmer hides nobody
    const float length = glm::distance(from, to);
    float at = 0, free = 0;
    for (; at < length && free >= 0; at += std::max(free, SLIM)) free = shape.Distance(Blend(from, to, at / length));
    return free < 0;
}

bool ClearView::Covers(ModelRenderer& model, Vec3 from, Vec3 to) {
    const Figure& figure = model.Figure();
    if (figure.IsEmpty()) return false;
    const std::vector<RecipeNode>& nodes = figure.Source().nodes;
    for (int i = 0; i < int(nodes.size()); ++i) {
        const RecipeShape& shape = nodes[size_t(i)].shape;
        if (shape.kind == ShapeKind::None || !figure.IsNodeShown(i)) continue;
        const Mat4 toShape = glm::inverse(figure.NodeMatrix(i) * shape.Matrix());
        if (LeadsThrough(shape, Vec3(toShape * Vec4(from, 1)), Vec3(toShape * Vec4(to, 1)))) return true;
    }
    return false;
}

void ClearView::Between(const Ref<ModelRenderer>& model) {
    Thing* known = FindFirst(things, [&](const Thing& one) { return one.model == model; });
    if (!known) known = &things.emplace_back(Thing{model});
    known->isBetween = true;
}

void ClearView::Find() {
    static const uint32_t PEOPLE = Layers::Mask({"Pets"}),
                          SOLID = ~(PEOPLE | Layers::Mask({"Player", "PlayerBarrier"}));
    // Metres. The first cast is slimmer than the player's body, so that it does not hit what stands beside the player.
    constexpr float HIPS = 0.5f, CHEST = 1, HEAD = 1.5f, BODY = 0.2f;
    constexpr float CROWN = 2.5f;  // how far a tree's crown reaches out from its trunk; only the trunk has a collider
    constexpr float ARMS = 0.8f;   // how far a character's arms reach out from its collider
    const Ref<CameraView> view = Get<CameraView>();
    if (!view || !view->follows) return;
    const Vec3 feet = view->follows->Position(), eye = GetEntity().Position();
    const Vec3 from = feet + UP * CHEST, way = eye - from;
    const auto within = [&](float reach, uint32_t layers, auto&& look) {
        std::array<CastHit, 24> hits;
        const int count = Physics::SphereCast(from, reach, way, glm::length(way), hits, layers, Triggers::Ignore);
        for (int i = 0; i < count; ++i)
            if (const Ref<ModelRenderer> model = hits[size_t(i)].entity->Get<ModelRenderer>()) look(model);
    };
    const auto hides = [&](const Ref<ModelRenderer>& model, float height) {
        return Covers(*model, feet + UP * height, eye);
    };
    within(BODY, SOLID, [&](const Ref<ModelRenderer>& model) { Between(model); });
    within(CROWN, SOLID, [&](const Ref<ModelRenderer>& model) {
        if (hides(model, CHEST) || hides(model, HEAD)) Between(model);
    });
    within(ARMS, PEOPLE, [&](const Ref<ModelRenderer>& model) {
        if (hides(model, CHEST) || hides(model, HEAD) || hides(model, HIPS))
            model->GetEntity().VisitChildren<ModelRenderer>(false, [this](ModelRenderer& worn) { Between(&worn); });
    });
}

float ClearView::Clearness(ModelRenderer& model, Vec3 eye) {
    constexpr float GHOST = 0.15f, NOTHING = 0.01f;  // opacity; without any, its shadow would vanish at once
    constexpr float CLOSE = 1.5f, AWAY = 3;          // metres
    const LookBounds bounds = model.WorldBounds();
    const float distance = glm::distance(eye, glm::clamp(eye, bounds.low, bounds.high));
    return 1 - std::max(GHOST * Clamp01((distance - CLOSE) / (AWAY - CLOSE)), NOTHING);
}

void ClearView::OnLateFrame() {
    for (Thing& one : things) one.isBetween = false;
    Find();
    for (Thing& one : things) {
        if (!one.model) continue;
        const float wanted = one.isBetween ? Clearness(*one.model, GetEntity().Position()) : 0;
        if (one.clearness == wanted) continue;
        one.clearness =
            std::abs(one.clearness - wanted) < 0.01f ? wanted : Blend(one.clearness, wanted, 10 * Time::Delta());
        one.model->SetFloat("_Transparency", one.clearness);
    }
    std::erase_if(things, [](const Thing& one) { return !one.model || (!one.isBetween && one.clearness == 0); });
}
