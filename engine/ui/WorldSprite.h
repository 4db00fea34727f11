#pragma once
#include <string>
#include <vector>

#include "engine/render/Shot.h"
#include "engine/scene/Entity.h"

namespace engine {

/// A flat picture or text standing in the world, hidden by what is before it: a television's film, a name on a door.
/// What lies over the world, such as bubbles, is a Canvas.
class WorldSprite final : public Component {
public:
    static const std::vector<WorldSprite*>& Shown();
    /// For the renderer, which needs a window.
    ShotSprite TakeShot();

    // Set in the scene; all may change in play. The front is the entity's +z.
    std::string picture;  // a model's, as in the interface
    std::string text;
    Vec2 size{1, 1};          // metres
    Color color{0, 0, 0, 0};  // behind picture and text; clear: nothing
    Color textColor;
    float textSize = 0.25f;  // share of the height
    float outline = 0;       // round the letters, share of the height
    Color outlineColor;
    float corner = 0;  // radius, share of the height
    float opacity = 1;
    bool facesCamera = false;
    FIELDS(picture, text, size, color, textColor, textSize, outline, outlineColor, corner, opacity, facesCamera)

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Paint(const std::string& name);

    struct Painted {  // what the texture shows
        std::string picture, text;
        float ratio = 0, textSize = 0, outline = 0, corner = 0;
        Color color, textColor, outlineColor;
    } painted;
    bool lacksPicture = false;  // its photograph was not taken yet
    int painting = 0;           // how often
};

}  // namespace engine
