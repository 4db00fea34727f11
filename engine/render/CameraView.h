#pragma once
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/scene/Entity.h"

namespace engine {

/// A ray in the world.
struct ViewRay {
    Vec3 origin{0}, direction = FORWARD;
};

/// The size of the picture that the player sees, in pixels: that of the window, or a pretended one in runs without a
/// window.
struct ScreenSize {
    static Vec2 Get();
    /// For runs without a window.
    static void Pretend(Vec2 size);
};

/// A camera at its entity, looking along the entity's forward. All functions also work without a window.
class CameraView final : public Component {
public:
    /// The camera that fills the screen: the one with the lowest `order` among those that draw to the screen. Null when
    /// there is none.
    static Ref<CameraView> Main();

    /// From the lower left (0, 0) to the upper right (1, 1); z is the distance ahead, below 0 behind the camera.
    Vec3 ToViewport(Vec3 world) const;
    /// In pixels of ScreenSize::Get(), y up from the lower edge; z as above.
    Vec3 ToScreen(Vec3 world) const;
    ViewRay RayThrough(Vec2 viewport) const;
    ViewRay RayThroughScreen(Vec2 pixel) const;
    float Aspect() const;

    /// Everything that the renderer needs to know to draw what the camera sees.
    Shot TakeShot() const;

    static const std::vector<CameraView*>& Shown();

    // Set in the scene.
    float fieldOfView = 54;  // vertical, degrees
    float near = 0.05f, far = 120;
    // Moves the point straight ahead away from the picture's middle, to make room for a panel. As a share of the
    // picture.
    Vec2 shift{0};
    int order = 0;                    // cameras with a higher one draw later, over the others
    std::vector<std::string> layers;  // that it sees; none: all
    std::vector<std::string> hidden;  // layers that it does not see
    std::string picture;              // draws into the picture "camera_" + this, in place of the screen
    Vec2 pictureSize{512, 512};
    std::string light;               // a light of the palette; empty: the light of the scene
    bool isBackgroundClear = false;  // draws over what earlier cameras drew, or leaves a picture see-through
    Ref<Entity> follows;             // the player's body, when the camera sees it from behind
    FIELDS(fieldOfView, near, far, shift, order, layers, hidden, picture, pictureSize, light, isBackgroundClear,
           follows)

    void OnEnabled() override;
    void OnDisabled() override;
    void Check(ContentCheck& check) const override;

private:
    uint32_t LayerMask() const;
};

/// Sets the light of a scene, by its name in content/look/palette.json. When there are several, the one that was
/// switched on last counts.
class SceneLight final : public Component {
public:
    static SceneLight* Current();
    /// A copy of the palette's entry, which may be changed in play.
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
