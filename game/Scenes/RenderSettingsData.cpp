#include "game/Scenes/RenderSettingsData.h"

#include "engine/render/CameraView.h"

static Color FromLinear(Vec3 light) {
    light = glm::pow(light, Vec3(1 / 2.2f));
    return {light.x, light.y, light.z, 1};
}

void RenderSettingsData::Apply() const {
    SceneLight* const shown = SceneLight::Current();
    if (!shown) return;
    LightSetup& light = shown->setup;
    if (!skybox.empty()) light = Palette::Get().Light(skybox);
    if (lighting) light.sky = light.ground = ToLinear(*lighting);
    if (groundLight) light.ground = ToLinear(*groundLight);
    if (skyColor) light.sky = ToLinear(*skyColor);
    if (fogColor) light.fog = ToLinear(*fogColor);
    light.fogMost = fogDensity.value_or(light.fogMost);
    if (fog == false) light.fogMost = 0;
    light.fogEnd = fogEndDistance.value_or(light.fogEnd);
    light.fogStart = fogStartDistance.value_or(light.fogStart);
}

void RenderSettingsData::Read() {
    const SceneLight* const shown = SceneLight::Current();
    if (!shown) return;
    const LightSetup& light = shown->setup;
    skybox = light.name;
    lighting.reset();
    skyColor = FromLinear(light.sky);
    groundLight = FromLinear(light.ground);
    fog = light.fogMost > 0;
    fogColor = FromLinear(light.fog);
    fogDensity = light.fogMost;
    fogStartDistance = light.fogStart;
    fogEndDistance = light.fogEnd;
}
