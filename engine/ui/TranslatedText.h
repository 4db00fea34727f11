#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"

namespace engine {

/// Shows a text in the player's language on its entity: in a label, button, panel or counter. It stops when the game
/// writes another text there.
class TranslatedText final : public Component {
public:
    /// Shows the text of that term there, whatever stood there before. With a number, the form of the text that fits
    /// it, with the number in place of {0}.
    static void Show(Entity& place, const std::string& term, std::optional<int> number = {});

    void OnEnabled() override;
    void OnDisabled() override;
    void Refresh();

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
