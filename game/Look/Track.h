#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Graphic.h"

/// The road of a season: a line through marks that stand at equal steps, filled up to where the player is. The
/// entity `player` walks along.
class Track final : public Graphic {
public:
    /// From the left edge to the middle of that mark, counted from 1; fractions lie between marks.
    float PlaceOf(float mark) const { return start + step * (mark - 0.5f); }

    void Paint(Painter& painter, Area area) override;
    void OnLateFrame() override;

    // Set in the scene.
    float value = 0;  // in marks
    float step = 216;
    float start = 0;  // room before the first step
    Ref<Entity> player;
    FIELDS(value, step, start, player)
};
