#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {

/// Keeps the text beside it (of a label, button, panel or counter) in the player's language, until the game writes
/// something else there.
class TranslatedText final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void Refresh();

    // Set in the scene.
    std::string term;
    std::string text;  // shown while the language has no such term
    FIELDS(term, text)

private:
    std::string shown;  // what it wrote last
};

/// Writes into whatever on that entity shows a text. False when nothing does.
bool ShowText(const Entity& entity, const std::string& text);

}  // namespace engine
