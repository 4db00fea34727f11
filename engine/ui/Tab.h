#pragma once
#include "engine/ui/Button.h"

namespace engine {

/// A tab on a panel's upper edge, with a picture and perhaps a text. A tap opens it and closes its siblings.
class Tab final : public Button {
public:
    Tab() { shape = ButtonShape::Clear; }
    /// Raised when a tap has opened it.
    SceneEvent<> onOpened;

    void Paint(Painter& painter, Area area) override;
    void OnPointerClick(PointerEvent& event) override;
    /// Opens this tab and closes its siblings. With `isSilent`, onOpened is not raised.
    void Open(bool isSilent = false);

    bool isOpen = false;
    bool hasNews = false;  // a red dot
    /// True: it only scrolls to a part of a list that is shown already, so the panel's content does not move in again.
    bool isPlaceInList = false;
    FIELDS(isOpen, hasNews, isPlaceInList, onOpened)
};

}  // namespace engine
