#pragma once
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/scene/Entity.h"

namespace engine {

/// A half line in the world.
struct ViewRay {
    Vec3 origin{0}, direction = FORWARD;
};

/// The size of what the player sees, in pixels; of the window, or what a run without one pretends.
struct ScreenSize {
    static Vec2 Get();
    /// For runs without a window.
    static void Pretend(Vec2 size);
};

/// A camera at its entity, looking along its forward. Its questions are answered without a window too.
class CameraView final : public Component {
public:
    /// The one that fills the screen: of the shown ones without a picture of their own the lowest `order`.
    /// May be absent.
    static Ref<CameraView> Main();

    /// From the lower left (0, 0) to the upper right (1, 1); z is the distance ahead, below 0 behind the camera.
    Vec3 ToViewport(Vec3 world) const;
    /// In pixels of ScreenSize::Get(), y up from the lower edge; z as above.
    Vec3 ToScreen(Vec3 world) const;
    ViewRay RayThrough(Vec2 viewport) const;
    ViewRay RayThroughScreen(Vec2 pixel) const;
    float Aspect() const;

    /// What it looks like; for the renderer.
    Shot TakeShot() const;

    static const std::vector<CameraView*>& Shown();

    // Set in the scene.
    float fieldOfView = 54;  // vertical, degrees
    float near = 0.05f, far = 120;
    // Moves what is straight ahead out of the picture's middle, as a share of the picture, to make room for a panel.
    Vec2 shift{0};
    int order = 0;                    // cameras with a higher one draw later, over the others
    std::vector<std::string> layers;  // that it sees; none: all
    std::vector<std::string> hidden;  // layers that it does not see
    std::string picture;              // draws into the picture "camera_" + this, in place of the screen
    Vec2 pictureSize{512, 512};
    std::string light;               // of the palette; empty: that of the scene
    bool isBackgroundClear = false;  // shows what was drawn before, or nothing
    Ref<Entity> follows;             // the player's body, when the camera sees it from behind
    FIELDS(fieldOfView, near, far, shift, order, layers, hidden, picture, pictureSize, light, isBackgroundClear,
           follows)

    void OnEnabled() override;
    void OnDisabled() override;
    void Check(ContentCheck& check) const override;

private:
    uint32_t LayerMask() const;
};

/// The light of a scene, by its name in content/look/palette.json. The one shown last counts.
class SceneLight final : public Component {
public:
    static SceneLight* Current();
    /// As the palette has it; may be changed in play.
    LightSetup setup;

    std::string light;  // empty: the usual one
    /// Heights at which a storey begins: things on another storey cast no shadow on this one.
    std::vector<float> storeys;
    FIELDS(light, storeys)

    void OnEnabled() override;
    void OnDisabled() override;
    void Check(ContentCheck& check) const override;
};

}  // namespace engine
