#include "engine/ui/WorldSprite.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <tuple>

#include "engine/render/CameraView.h"
#include "engine/render/PictureStore.h"
#include "engine/ui/PaintedWindow.h"
#include "engine/ui/Painter.h"

namespace engine {

REGISTER(WorldSprite)

namespace {
std::vector<WorldSprite*> shownSprites;
constexpr float SPRITE_PIXELS = 256;  // of the height
}  // namespace

const std::vector<WorldSprite*>& WorldSprite::Shown() { return shownSprites; }
void WorldSprite::OnEnabled() { shownSprites.push_back(this); }
void WorldSprite::OnDisabled() { std::erase(shownSprites, this); }

/// Paints picture and letters into one texture. This is called only when something has changed.
void WorldSprite::Paint(const std::string& name) {
    const float width = std::round(SPRITE_PIXELS * std::clamp(size.x / std::max(size.y, 0.001f), 0.1f, 8.0f));
    const ShotTarget target = PictureStore::Get().Target(name, int(width), int(SPRITE_PIXELS));

    lacksPicture = !picture.empty() && !PictureStore::Get().Find(picture).texture;
    static Painter* const painter = new Painter;  // lives as long as the program
    const Area whole{0, 0, width, SPRITE_PIXELS};
    painter->Begin({width, SPRITE_PIXELS});
    painter->Place({});
    if (color.a > 0) painter->Fill(whole, corner * SPRITE_PIXELS, color);
    if (!picture.empty()) painter->Picture(whole, picture);
    if (!text.empty())
        painter->Text({width / 2, SPRITE_PIXELS / 2}, text,
                      {.size = textSize * SPRITE_PIXELS,
                       .color = textColor,
                       .outline = outline * SPRITE_PIXELS,
                       .outlineColor = outlineColor});
    painter->End();
    ShowOnFramebuffer(*painter, target.framebuffer, target.width, target.height);
    painted = {picture, text, size.x / size.y, textSize, outline, corner, color, textColor, outlineColor};
    ++painting;
}

ShotSprite WorldSprite::TakeShot() {
    const std::string name = "sprite_" + std::to_string(Id().slot);
    const bool isSame = std::tie(picture, text, textSize, outline, corner, color, textColor, outlineColor) ==
                            std::tie(painted.picture, painted.text, painted.textSize, painted.outline, painted.corner,
                                     painted.color, painted.textColor, painted.outlineColor) &&
                        painted.ratio == size.x / size.y;
    const bool isLive = picture.starts_with("camera_");
    // The texture is deleted together with its window; then it must be painted again.
    if (!isSame || isLive || lacksPicture || !PictureStore::Get().Find(name).texture) Paint(name);
    const unsigned texture = PictureStore::Get().Find(name).texture;
    const Entity& entity = GetEntity();
    Quat turn = entity.Rotation();
    if (facesCamera)
        if (const Ref<CameraView> camera = CameraView::Main())
            turn = camera->GetEntity().Rotation() * FromEuler({0, 180, 0});
    const Vec3 scale = entity.Scale() * Vec3(size, 1);
    return {glm::translate(Mat4(1), entity.Position()) * glm::mat4_cast(turn) * glm::scale(Mat4(1), scale), texture,
            opacity, entity.layer, painting};
}

}  // namespace engine
