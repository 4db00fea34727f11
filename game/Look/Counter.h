#pragma once
#include <optional>

#include "engine/Prelude.h"
#include "engine/ui/Button.h"

/// A pill with a picture and a number: tickets, coins, hearts. With a plus it can be tapped to get more.
class Counter final : public Button {
public:
    Counter() { shape = ButtonShape::Clear; }
    void Paint(Painter& painter, Area area) override;
    Vec2 PreferredSize(float width) const override;
    /// Makes the picture jump, because something has arrived.
    void Pulse();

    bool hasPlus = false;
    std::optional<Color> textColor;  // of the number; the theme's without one
    FIELDS(hasPlus)

private:
    double pulsedAt = -1e9;
};
