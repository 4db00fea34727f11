#include "game/Markers/LineToCat.h"

#include <cmath>

#include "engine/render/ModelRenderer.h"
#include "game/Player/FirstPersonController.h"

namespace Game::Scripts::Scenarios {

REGISTER(Game::Scripts::Scenarios::LineToCat)

void LineToCat::Check(ContentCheck& check) const {
    check.Needs(mark, "mark");
    check.That(gap > 0, "gap must be above 0");
}

void LineToCat::OnCreated() {
    if (mark) mark->SetActive(false);
    if (start) return;
    if (const Ref<FirstPersonController> player = Scenes::Find<FirstPersonController>()) start = player->EntityRef();
}

void LineToCat::OnLateFrame() {
    if (!start || !mark) return;
    const Vec3 from = start->Position() + shift, way = GetEntity().Position() - from;
    const float length = glm::length(way);
    scrolled = std::fmod(scrolled + scrollSpeed * Time::Delta(), gap);
    const size_t count = size_t(std::max(length - scrolled, 0.0f) / gap) + 1;
    while (marks.size() < count) {
        marks.push_back(Clone(mark, EntityRef()));
        marks.back()->VisitChildren<ModelRenderer>(true,
                                                   [](ModelRenderer& model) { model.PaintOver(Color(0, 1, 0, 1)); });
    }
    for (size_t i = 0; i < marks.size(); ++i) {
        marks[i]->SetActive(i < count);
        if (i < count)
            marks[i]->SetPlace(from + Normalized(way) * (scrolled + float(i) * gap),
                               length > 0 ? LookRotation(way) : NO_TURN);
    }
}

}  // namespace Game::Scripts::Scenarios
