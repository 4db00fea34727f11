#include "game/Wardrobe/Looks/Worn.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/ModelNode.h"

Ref<Entity> PutOn(const Ref<ModelRenderer>& body, const std::string& thing) {
    const Recipe* recipe = FindRecipe(thing);
    if (!body || !recipe) {
        Log::Error(body.Get(), "[Wardrobe] no model '" + thing + "', nothing is put on");
        return nullptr;
    }
    const Ref<Entity> worn = Entity::New(thing, body->EntityRef());
    worn->SetLocalPosition(Vec3(0));
    worn->SetLocalRotation(NO_TURN);
    worn->SetLocalScale(Vec3(1));
    for (const std::string& mount : recipe->mounts) {
        const Ref<Entity> piece = Entity::New(mount, worn);
        piece->SetActive(false);  // enabled later, when `node` is set
        const Ref<ModelNode> place = piece->Add<ModelNode>();
        place->node = mount;
        place->mode = ModelNode::Mode::Wear;
        piece->Add<ModelRenderer>()->model = thing;
        piece->SetActive(true);
    }
    worn->SetLayerDeep(body->GetEntity().layer);
    return worn;
}

namespace {

/// Keeps a part from being moved by clips. Clips close the eyes by moving them back; under a mask they must stay at its
/// holes.
void HoldAtRest(ModelRenderer& body, std::string_view part, bool isHeld) {
    const int index = body.FindNode(part);
    if (index < 0) return;
    const RecipeNode& rest = body.Figure().Source().nodes[size_t(index)];
    std::optional<Mat4>& place = body.Pose().nodes[size_t(index)].place;
    if (!isHeld) return place.reset();
    place =
        glm::translate(Mat4(1), rest.position) * glm::mat4_cast(FromEuler(rest.turn)) * glm::scale(Mat4(1), rest.scale);
}

}  // namespace

void CoveredParts::Update(const Ref<ModelRenderer>& body, const std::vector<std::string>& worn) {
    if (!body) return;
    for (const std::string& part : parts) {
        std::erase(body->hide, part);
        body->SetNodeShown(part, true);
    }
    for (const std::string& part : stills) HoldAtRest(*body, part, false);
    parts.clear();
    stills.clear();

    const auto cover = [&](const std::string& part) {
        if (Contains(body->hide, part) || !body->SetNodeShown(part, false)) return;
        // Remembered in `hide`, because the model may be built again, for instance for ruffled fur.
        body->hide.push_back(part);
        parts.push_back(part);
    };
    for (const std::string& thing : worn) {
        const Recipe* recipe = FindRecipe(thing);
        if (!recipe) continue;
        for (const std::string& part : recipe->hides) cover(part);
        for (const std::string& mount : recipe->mounts)
            if (mount == "FootL" || mount == "FootR") cover(mount);  // shoes hide the feet
        for (const std::string& part : recipe->stills) AddOnce(stills, part);
    }
    for (const std::string& part : stills) HoldAtRest(*body, part, true);
}
