#pragma once
#include "engine/scene/Entity.h"
#include "engine/ui/Graphic.h"

namespace engine {

enum class Direction { Row, Column, Grid };
DESCRIBE_ENUM(Direction, Row, Column, Grid)

/// Arranges the children of its element in a row, a column or a grid. Inactive ones take no room.
class Group final : public Component, public IPreferredSize {
public:
    Vec2 PreferredSize(float width) const override;
    /// Sizes and positions of the children.
    void Arrange();

    // Set in the scene.
    Direction direction = Direction::Row;
    Vec2 spacing{0};
    Vec4 padding{0};         // left, bottom, right, top
    Vec2 alignment{0.5f};    // of all together: 0 left or bottom, 1 right or top
    bool fitsWidth = false;  // children get the width they prefer
    bool fitsHeight = false;
    bool fillsWidth = false;  // children share the width that is left
    bool fillsHeight = false;
    bool isReversed = false;
    Vec2 cell{100};   // of a grid
    int columns = 0;  // of a grid; 0: as many as fit
    FIELDS(direction, spacing, padding, alignment, fitsWidth, fitsHeight, fillsWidth, fillsHeight, isReversed, cell,
           columns)

private:
    /// visit(Element&) for each that takes room, in order.
    template <class Visit> void EachMember(const Visit& visit) const;
    int CountMembers() const;
    int ColumnsFor(float width, int count) const;
};

/// Gives its element the size that the element's content prefers.
class SizeFitter final : public Component {
public:
    bool fitsWidth = false, fitsHeight = true;
    Vec2 least{0}, most{0};  // 0: no limit
    FIELDS(fitsWidth, fitsHeight, least, most)
};

/// Makes its element as large as fits into the parent, with a fixed ratio of width to height.
class AspectFitter final : public Component {
public:
    float ratio = 1;
    bool covers = false;  // fills the whole parent instead, and reaches beyond it on two sides
    FIELDS(ratio, covers)
};

/// Makes its element fill the safe area of the screen, so that nothing at its edges is hidden by the system.
class SafeAreaFitter final : public Component {
public:
    bool isSidesOnly = true;
    FIELDS(isSidesOnly)
};

/// Tells the group above which size its element wants, or that the group must ignore it.
class LayoutHint final : public Component {
public:
    bool isIgnored = false;
    Vec2 preferred{0};  // 0: what its content wants
    FIELDS(isIgnored, preferred)
};

/// The size that an element's content prefers; without such content its present size.
Vec2 PreferredSizeOf(const Entity& entity, float width = 0);
void LayOutBelow(Entity& root);
void LayOutCanvases();

}  // namespace engine
