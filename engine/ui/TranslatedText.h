#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"

namespace engine {

/// Shows a text in the player's language on its entity: in a label, button, panel or counter. It stops when the game
/// writes another text there.
class TranslatedText final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void Refresh();
    /// Shows the form of the text that fits the number, with the number in place of {0}.
    void SetCount(int number) { count = number, Refresh(); }

    // Set in the scene.
    std::string term;
    std::string text;  // shown while the language has no such term
    FIELDS(term, text)

private:
    std::string shown;  // the text that it last wrote
    std::optional<int> count;
};

/// Sets the text of the label, button or other component on that entity that shows one. False when there is none.
bool ShowText(const Entity& entity, const std::string& text);

}  // namespace engine
