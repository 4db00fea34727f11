#pragma once
#include "engine/Prelude.h"
#include "engine/input/PointerEvent.h"

/// Passes the pointer events of its element on to other entities, so that a list still scrolls when the finger starts
/// on a card. A short press that hardly moves is a click of its own.
class PassEvents final : public Component,
                         public IPointerDown,
                         public IPointerUp,
                         public IBeginDrag,
                         public IDrag,
                         public IEndDrag {
public:
    SceneEvent<> onClick;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

    std::vector<Ref<Entity>> passEventsTo;  // in this order
    FIELDS(passEventsTo, onClick)

private:
    template <class Handler> void Pass(void (Handler::*method)(PointerEvent&), PointerEvent& event) const;

    static constexpr float CLICK_SECONDS = 0.5f, CLICK_PIXELS = 5;
    Vec2 downPos{0};
    double downTime = 0;  // of the game's clock: while that stands, a long press is a click too
};
