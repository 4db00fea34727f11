#include <gtest/gtest.h>

#include "engine/render/CameraView.h"
#include "game/Scenes/RenderSettingsData.h"
#include "tests/PlayWorld.h"

TEST(RenderSettingsData, ChangesOnlyWhatItNames) {
    PlayWorld world(R"({"entities": [{"name": "Light", "components": [{"type": "SceneLight"}]}]})");
    RenderSettingsData before;
    before.Read();
    RenderSettingsData misty;
    misty.fogColor = Color(1, 0, 0, 1);
    misty.fogEndDistance = 7;
    misty.Apply();
    const LightSetup& now = SceneLight::Current()->setup;
    EXPECT_EQ(now.fog, Vec3(1, 0, 0));
    EXPECT_EQ(now.fogEnd, 7);
    EXPECT_EQ(now.sky, Palette::Get().Light("house_day").sky);

    before.Apply();
    EXPECT_EQ(now.fogEnd, Palette::Get().Light("house_day").fogEnd);
    EXPECT_NEAR(now.fog.r, Palette::Get().Light("house_day").fog.r, 0.001f);
}
