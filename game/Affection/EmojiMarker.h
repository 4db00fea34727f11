#pragma once
#include "engine/Prelude.h"
#include "engine/ui/WorldSprite.h"

/// A small picture, perhaps with a word, that pops up over a pet or a thing, rises and fades. Then it returns to the
/// pool.
class EmojiMarker final : public Component {
public:
    /// `lift`: metres above the usual height, if somebody stands in front of it.
    void Show(Ref<Entity> over, const std::string& picture, const std::string& word, float lift = 0);

    void OnLateFrame() override;

    // Set in the template.
    Ref<WorldSprite> image, text;
    float seconds = 1.5f;
    float height = 0.45f, rise = 0.25f;  // metres
    FIELDS(image, text, seconds, height, rise)

private:
    void Place();
    float SizeFromNear() const;
    Ref<Entity> target;
    float above = 0, growth = 1;  // metres above the target, and size; larger for tall characters
    float age = 0;
};
