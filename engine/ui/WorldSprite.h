#pragma once
#include <string>
#include <vector>

#include "engine/render/Shot.h"
#include "engine/scene/Entity.h"

namespace engine {

/// A flat picture or text in the world, such as a television's film or a name on a door. Things in front of it hide it.
/// For signs that must always be visible, such as bubbles, use a Canvas.
class WorldSprite final : public Component {
public:
    static const std::vector<WorldSprite*>& Shown();
    /// For the renderer, which needs a window.
    ShotSprite TakeShot();

    // Set in the scene; all may change in play. The front is the entity's +z.
    std::string picture;  // a model's, as in the interface
    std::string text;
    Vec2 size{1, 1};          // metres
    Color color{0, 0, 0, 0};  // background colour; see-through: no background
    Color textColor;
    float textSize = 0.25f;  // share of the height
    float outline = 0;       // width of the edge round the letters, as a share of the height
    Color outlineColor;
    float corner = 0;  // radius, share of the height
    float opacity = 1;
    bool facesCamera = false;
    FIELDS(picture, text, size, color, textColor, textSize, outline, outlineColor, corner, opacity, facesCamera)

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Paint(const std::string& name);

    struct Painted {  // the values with which the texture was last painted
        std::string picture, text;
        float ratio = 0, textSize = 0, outline = 0, corner = 0;
        Color color, textColor, outlineColor;
    } painted;
    bool lacksPicture = false;  // the picture was not ready when the texture was painted
    int painting = 0;           // counts how often the texture was painted
};

}  // namespace engine
