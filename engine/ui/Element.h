#pragma once
#include "engine/scene/Entity.h"

namespace engine {

class Canvas;

/// The rectangle that every part of the interface has. Two anchors tie it to its parent's rectangle. It determines the
/// entity's place; when code moves the entity instead, `position` is changed to fit.
class Element final : public Component {
public:
    /// The present size, in units.
    Vec2 Size() const;
    /// Changes `size` so that the rectangle becomes this large, whatever its anchors are.
    void SetSize(Vec2 wanted);
    /// The lower left corner relative to the pivot. The pivot is the entity's place.
    Vec2 LowCorner() const { return -pivot * Size(); }
    // Convert between pixels of the screen and units from the rectangle's lower left corner. They also work for
    // canvases in the world, as the camera sees them.
    Vec2 FromScreen(Vec2 pixel) const;
    Vec2 ToScreen(Vec2 inside) const;
    Vec2 ScreenCenter() const { return ToScreen(Size() / 2.0f); }
    /// Whether the point, in pixels of the screen, lies in the rectangle.
    bool Contains(Vec2 screenPoint) const;
    /// Moves the entity to where the fields below say. Before drawing this happens without a call.
    void Place();
    /// The same for the layout, which already knows the parent's element and size. `root` is the canvas on this entity,
    /// if no other is above it.
    void PlaceIn(const Element* above, Vec2 sizeAbove, const Canvas* root);

    void OnCreated() override { Place(); }
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the scene. Anchors and pivot are shares of a rectangle from its lower left corner.
    Vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f};
    Vec2 position{0};  // from the anchors to the pivot, y upwards
    Vec2 size{100};    // added to the distance between the anchors; with equal anchors it is the size itself
    FIELDS(anchorMin, anchorMax, pivot, position, size)

    /// A passing motion, as of a pressed button or an opening window. It is drawn, but layout and taps ignore it.
    struct Motion {
        Vec2 move{0};
        float scale = 1, opacity = 1;
        bool operator==(const Motion&) const = default;
    };
    Motion motion;

private:
    Vec2 placedAt{0}, placedPosition{0};
    bool wasPlaced = false;
};

}  // namespace engine
