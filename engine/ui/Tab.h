#pragma once
#include "engine/ui/Button.h"

namespace engine {

/// Stands on a panel's upper edge, with a picture and perhaps a text beside it.
/// A tap opens it and closes the tabs beside it.
class Tab final : public Button {
public:
    Tab() { shape = ButtonShape::Clear; }
    /// Raised when a tap has opened it.
    SceneEvent<> onOpened;

    void Paint(Painter& painter, Area area) override;
    void OnPointerClick(PointerEvent& event) override;
    /// Closes the tabs beside it.
    void Open(bool isSilent = false);

    bool isOpen = false;
    bool hasNews = false;        // a red dot
    bool isPlaceInList = false;  // scrolls to a part of a list that is shown already, so the cards do not move in again
    FIELDS(isOpen, hasNews, isPlaceInList, onOpened)
};

}  // namespace engine
