#pragma once
#include "engine/scene/Entity.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// The road of a season: a line through marks that stand at equal steps, filled up to where the player is. The
/// entity `player` walks along, and the road opens with it at 30 % of the width.
class Track final : public Graphic {
public:
    /// From the left edge to the middle of that mark, counted from 1; fractions lie between marks.
    float PlaceOf(float mark) const { return step * (mark - 0.5f); }

    void Paint(Painter& painter, Area area) override;
    void OnEnabled() override { isShowingPlayer = true; }
    void OnLateFrame() override;

    // Set in the scene.
    float value = 0;  // in marks
    float step = 216;
    Ref<Entity> player;
    FIELDS(value, step, player)

private:
    bool isShowingPlayer = false;
};

}  // namespace engine
