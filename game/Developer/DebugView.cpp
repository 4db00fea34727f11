#include "game/Developer/DebugView.h"

#include "engine/render/ModelRenderer.h"
#include "engine/script/ScriptWords.h"
#include "game/Park/Visitors/RavidoduzNPC.h"
#include "game/Pets/PetAI.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/PointsOfInterest/NavigationManager.h"

REGISTER(DebugView)

void DebugView::OnLateFrame() {
    used = 0;
    if (pets) {
        for (const Ref<PetAI>& pet : Scenes::FindAll<PetAI>()) pet->DrawDebug(*this);
        for (const Ref<RavidoduzNPC>& visitor : Scenes::FindAll<RavidoduzNPC>()) visitor->DrawDebug(*this);
    }
    if (points)
        for (const Ref<SubPoint>& point : SubPoint::allSubPoints()) point->DrawDebug(*this);
    if (floors)
        for (const Ref<FloorHeightProvider>& floor : Scenes::FindAll<FloorHeightProvider>()) floor->DrawDebug(*this);
    if (const Ref<NavigationManager> ways = Scenes::Find<NavigationManager>()) ways->DrawDebug(*this);
    for (size_t i = used; i < pieces.size(); ++i) pieces[i]->SetActive(false);
}

void DebugView::Line(Vec3 from, Vec3 to, Color color) {
    constexpr float width = 0.012f;
    const Vec3 way = to - from;
    if (glm::length(way) > 1e-3f) Place((from + to) / 2.0f, LookRotation(way), {width, width, glm::length(way)}, color);
}

void DebugView::Dot(Vec3 at, float radius, Color color) { Place(at, NO_TURN, Vec3(2 * radius), color); }

void DebugView::Place(Vec3 at, Quat turn, Vec3 size, Color color) {
    if (used == pieces.size()) {
        const Ref<Entity> made = Entity::New("Piece", EntityRef());
        const Ref<ModelRenderer> model = made->Add<ModelRenderer>();
        model->castsShadow = false;
        model->SetModel("debug_piece");
        pieces.push_back(made);
    }
    Entity& piece = *pieces[used++];
    piece.SetActive(true);
    piece.SetPlace(at, turn);
    piece.SetLocalScale(size);
    piece.Get<ModelRenderer>()->PaintOver(color);
}

SCRIPT_COMMAND("draw ON", [](ScriptRun&, const std::vector<std::string>& words) {
    Ref<DebugView> view = Scenes::FindFirst<DebugView>(true);
    if (!view) view = Entity::New("DebugView")->Add<DebugView>();
    view->GetEntity().SetActive(words[1] == "on");
})
