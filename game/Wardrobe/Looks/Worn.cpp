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
        piece->SetActive(false);  // until it knows what it is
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

/// Clips close eyes by sinking them back; held at rest, they stay where the holes of a mask are.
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
        body->hide.push_back(part);  // also when the model is built anew, as ruffled fur does
        parts.push_back(part);
    };
    for (const std::string& thing : worn) {
        const Recipe* recipe = FindRecipe(thing);
        if (!recipe) continue;
        for (const std::string& part : recipe->hides) cover(part);
        for (const std::string& mount : recipe->mounts)
            if (mount == "FootL" || mount == "FootR") cover(mount);  // in shoes
        for (const std::string& part : recipe->stills) AddOnce(stills, part);
    }
    for (const std::string& part : stills) HoldAtRest(*body, part, true);
}
