#include <gtest/gtest.h>

#include "game/Effects/Flights/EffectsManager.h"
#include "tests/game/GameWorld.h"

namespace Flights = Lumenfold::EffectsSystem;

TEST(EffectFlights, EffectsByIdEndByThemselvesAndAreForgotten) {
    GameWorld world(R"({"entities": [{"name": "Flights",
      "components": [{"type": "Lumenfold.EffectsSystem.EffectsManager", "EffectTemplates": [
      {"type": "Cloud", "view": "template:effects/vfx/Cloud"}, {"type": "WaterDrop", "view": "template:effects/vfx/WaterDrop"}]}]},
      {"name": "Tub", "position": [1, 2, 3]}]})");
    const Ref<Flights::EffectsManager> manager = Flights::EffectsManager::Instance();
    const std::optional<Flights::EffectId> cloud = manager->CreateEffect(Flights::EffectType::Cloud, world.Find("Tub"));
    ASSERT_TRUE(cloud);
    Ref<Flights::VfxView> effect;
    ASSERT_TRUE(manager->TryGetEffect(*cloud, effect));
    EXPECT_EQ(effect->GetEntity().Position(), Vec3(1, 2, 3));
    EXPECT_FALSE(effect->particles.empty());
    world.Run(effect->LifeTime + 0.1);
    EXPECT_FALSE(manager->IsEffectExist(*cloud));
    EXPECT_FALSE(effect);
    EXPECT_FALSE(manager->CreateEffectOneShot(Flights::EffectType::SoapExplosion, Vec3(0)))
        << "nobody has drawn it here";
}

TEST(EffectFlights, AnApproachLeadsOverItsHump) {
    GameWorld world(R"({"entities": [{"name": "Bench", "position": [1, 1, 0], "rotation": [0, 0, 90]}]})");
    const auto path = Flights::EffectsManager::GetApproachPath({3, 1, 0}, *world.Find("Bench"), 0.5f, true, 10);
    EXPECT_NEAR(glm::distance(path.front(), Vec3(1, 1, 0)), 0, 0.001f);
    EXPECT_NEAR(glm::distance(path.back(), Vec3(3, 1, 0)), 0, 0.001f);
    float highest = 0;
    for (const Vec3& point : path) highest = std::max(highest, point.y);
    EXPECT_GT(highest, 1.45f) << "its right points up";
}
