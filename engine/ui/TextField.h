#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/input/PointerEvent.h"
#include "engine/input/TouchKeyboard.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A field in which the player writes one line. A tap gives it the focus and opens the keyboard. When the text is one
/// that the game has set, the first tap selects all of it, so that typing replaces it. Later taps place the caret.
class TextField final : public Graphic, public IPointerClick {
public:
    /// Raised with the new text.
    SceneEvent<const std::string&> onChanged;
    /// The return key was pressed.
    SceneEvent<const std::string&> onConfirmed;

    void SetText(const std::string& newText, bool isSilent = false);
    void Focus();
    void Unfocus();
    bool IsFocused() const { return keyboard && keyboard->IsOpen(); }
    bool IsSelected() const { return IsFocused() && keyboard->isSelected; }
    /// The part of the text before the caret.
    std::string_view BeforeCaret() const {
        return std::string_view(text).substr(0, IsFocused() ? keyboard->Caret() : text.size());
    }

    void Paint(Painter& painter, Area area) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnFrame() override;
    void OnDisabled() override { Unfocus(), isKnown = false; }

    // Set in the scene.
    std::string text, hint;
    int limit = 0;  // characters; 0: none
    bool interactable = true;
    FIELDS(text, hint, limit, interactable, onChanged, onConfirmed)

private:
    std::shared_ptr<TouchKeyboard> keyboard;
    double focusedAt = 0;
    bool isKnown = false;  // the player has tapped the field since the game last set its text
};

}  // namespace engine
