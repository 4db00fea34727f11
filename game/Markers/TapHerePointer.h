#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

/// The hand that shows a new player where to tap. It lies over a thing that a wish needs, and is visible only while the
/// game leads the player to that wish. Inactive hands are free and will be used again.
class TapHerePointer final : public Component {
public:
    void Hide() { GetEntity().SetActive(false); }

    Ref<Entity> target, player;
    Ref<CameraView> camera;
    Vec3 shift{0};  // from the target, in the world
    std::string wishId;

    void OnStart() override;
    void OnEnabled() override { RefreshAlpha(); }
    void OnFrame() override;
    void OnLateFrame() override;

    // Set in the template.
    Ref<Image> image;
    std::vector<std::string> sprites;  // pictures of the tapping hand, one after another
    Ref<Opacity> canvasGroup;
    float gap = 10;          // to the screen's edge
    float addRotation = 90;  // its rotation while the target is on the screen, in degrees
    FIELDS(image, sprites, canvasGroup, gap, addRotation)
    void Check(ContentCheck& check) const override {
        check.That(!sprites.empty(), "sprites needs at least one picture");
    }

private:
    void RefreshAlpha();
    static constexpr float QUAD_PART_OF_SECOND = 0.25f;
    float frameTimer = 0;
    size_t frame = 0;
};
