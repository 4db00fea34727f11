#pragma once
#include <memory>
#include <string>

#include "engine/input/PointerEvent.h"
#include "engine/input/TouchKeyboard.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// One line that the player writes. A tap gives it the focus and opens the keyboard;
/// what stood there is selected until the next tap.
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

    void Paint(Painter& painter, Area area) override;
    void OnPointerClick(PointerEvent&) override { IsFocused() ? void(keyboard->isSelected = false) : Focus(); }
    void OnFrame() override;
    void OnDisabled() override { Unfocus(); }

    // Set in the scene.
    std::string text, hint;
    int limit = 0;  // characters; 0: none
    bool interactable = true;
    FIELDS(text, hint, limit, interactable, onChanged, onConfirmed)

private:
    std::shared_ptr<TouchKeyboard> keyboard;
    double focusedAt = 0;
};

}  // namespace engine
