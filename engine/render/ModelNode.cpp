#include "engine/render/ModelNode.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/content/Content.h"
#include "engine/render/CameraView.h"
#include "engine/render/ModelRenderer.h"
#include "engine/scene/Frame.h"

namespace engine {

REGISTER(ModelNode)

namespace {

std::vector<ModelNode*> followingNodes;

/// After the animators, so that late callbacks already find everything in its place.
void MoveFollowers() {
    for (size_t i = 0; i < followingNodes.size(); ++i) followingNodes[i]->Follow();
}
STAGE_HOOK(Stage::Animators, MoveFollowers, 100)

}  // namespace

ModelRenderer* ModelNode::Model() const {
    // Starts at the parent, because this entity may show a model of its own, such as a thing that is held.
    const Ref<Entity> parent = GetEntity().Parent();
    return parent ? parent->GetInParents<ModelRenderer>().Get() : nullptr;
}

void ModelNode::Check(ContentCheck& check) const {
    const ModelRenderer* model = Model();
    const Recipe* recipe = model ? FindRecipe(model->model, model->variant) : nullptr;
    check.That(!recipe || recipe->Find(node) >= 0,
               "model '" + (model ? model->model : "") + "' has no node '" + node + "'");
}

void ModelNode::OnCreated() {
    ModelRenderer* model = Model();
    if (!model) return Log::Error(this, "[Render] no model above, '" + node + "' is tied to nothing");
    Attach(*model);
}

void ModelNode::OnEnabled() {
    if (mode == Mode::Drive) return;
    followingNodes.push_back(this);
    Follow();
}

void ModelNode::OnDisabled() { std::erase(followingNodes, this); }

void ModelNode::Attach(ModelRenderer& model) {
    index = model.figure.FindNode(node);
    if (index < 0) {
        if (!isAttached)
            Log::Error(this, "[Render] model '" + model.model + "' has no node '" + node + "', the entity stays alone");
        isAttached = true;
        return;
    }
    Entity& entity = GetEntity();
    const bool isUnplaced = entity.LocalPosition() == Vec3(0) && entity.LocalRotation() == NO_TURN;
    if (mode == Mode::Drive && !isAttached && isUnplaced) {
        const Mat4& place = model.figure.NodeMatrix(index);
        entity.SetPlace(Vec3(place[3]), TurnOf(place));
    }
    isAttached = true;
    drivenVersion = 0;
}

bool ModelNode::Drive(ModelRenderer& model) {
    const Entity& entity = GetEntity();
    if (index < 0 || (entity.PlaceVersion() == drivenVersion && entity.Active() == drivenActive)) return false;
    drivenVersion = entity.PlaceVersion();
    drivenActive = entity.Active();

    const RecipeNode& rest = model.figure.Source().nodes[size_t(index)];
    const Mat4& parent = rest.parent < 0 ? model.figure.place * glm::scale(Mat4(1), Vec3(model.figure.Source().scale))
                                         : model.figure.NodeMatrix(rest.parent);
    ModelPose::Node& change = model.figure.Pose().nodes[size_t(index)];
    change.isShown = drivenActive;
    // A parent with a scale of zero has no inverse; the part keeps its last place.
    if (std::abs(glm::determinant(glm::mat3(parent))) > 1e-12f)
        change.place = glm::translate(Mat4(1), Vec3(glm::inverse(parent) * Vec4(entity.Position(), 1))) *
                       glm::mat4_cast(glm::conjugate(TurnOf(parent)) * entity.Rotation()) *
                       glm::scale(Mat4(1), rest.scale * entity.LocalScale());
    return true;
}

bool ModelNode::IsOutOfReach() const {
    const Ref<CameraView> eyes = nearEyes > 0 ? CameraView::Main() : nullptr;
    if (!eyes) return false;
    const Vec3 way = GetEntity().Position() - eyes->GetEntity().Position();
    const float distance = glm::length(way);
    return distance > nearEyes || glm::dot(way, eyes->GetEntity().Forward()) < distance / 2;
}

void ModelNode::Follow() {
    if (isAttached && IsOutOfReach()) return;
    ModelRenderer* model = Model();
    if (!model) return;
    if (!isAttached) Attach(*model);
    if (index < 0) return;
    // The model is above this entity, so the entity's own version also tells when the model has moved.
    const uint32_t pose = model->PoseVersion();
    if (pose == followedPose && GetEntity().PlaceVersion() == followedPlace) return;
    const Mat4 place = model->NodeMatrix(index);
    GetEntity().SetPlace(Vec3(place[3]), TurnOf(place));
    if (mode == Mode::Wear) {
        const Vec3 size(glm::length(Vec3(place[0])), glm::length(Vec3(place[1])), glm::length(Vec3(place[2])));
        GetEntity().SetLocalScale(size / glm::max(GetEntity().Parent()->Scale(), Vec3(1e-5f)));
    }
    followedPose = pose;
    followedPlace = GetEntity().PlaceVersion();
}

}  // namespace engine
