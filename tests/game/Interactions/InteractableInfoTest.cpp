#include "game/Interactions/InteractableInfo.h"

#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "tests/game/Hands/PawsWorld.h"

TEST(InteractableInfo, NamesAThingWhereNoPetHoldsItsFace) {
    PawsWorld world;
    ScreenSize::Pretend({1280, 720});
    const Ref<Entity> layer = Entity::New("Layer"), sign = Entity::New("Sign");
    layer->Add<Canvas>();
    layer->Add<Element>();
    sign->SetParent(layer);
    const Ref<Element> name = sign->Add<Element>();
    name->anchorMin = name->anchorMax = Vec2(0);
    name->size = {120, 38};
    Entity::New("Names")->Add<Quarlo::Interactions::InteractableInfo>()->panel = sign;
    world.WalkToBall();
    world.Frames(10);
    const Vec2 usual = name->position;

    const Ref<Entity> pet = Entity::New("Pet"), face = Entity::New("Face");
    pet->Add<Item>()->_interactiveItemType = InteractiveItemType::Pet;
    face->SetParent(pet);
    face->layer = Layers::Index("Interactable");
    face->Add<SphereCollider>()->SetSphere({}, 0.05f);
    const ViewRay ray = CameraView::Main()->RayThroughScreen(usual * Interface::Unit());
    face->SetPosition(ray.origin + ray.direction * 0.5f);
    world.Frames(10);
    EXPECT_GT(glm::distance(name->position, usual), 20) << "it lies over the face of one that bends over the ball";
}
