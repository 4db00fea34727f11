#pragma once
#include "engine/Prelude.h"

namespace Game::Scripts::Scenarios {

/// A row of marks from its own place to the player, which shows where to go. No scene uses it yet; markers with
/// WorldToCanvas::leads show the way instead.
class LineToCat final : public Component {
public:
    void OnCreated() override;
    void OnLateFrame() override;

    // Set in the scene.
    Ref<Entity> start;      // where the row begins; at the player when empty
    Vec3 shift{0, 1, 0};    // from `start` to the row's first point
    float scrollSpeed = 0;  // metres a second by which the marks move from `start` towards this entity
    Ref<Entity> mark;       // the mark that is copied; the copies are painted green
    float gap = 0.5f;       // from one to the next, metres
    FIELDS(start, shift, scrollSpeed, mark, gap)
    void Check(ContentCheck& check) const override;

private:
    std::vector<Ref<Entity>> marks;
    float scrolled = 0;  // how far the marks have moved, from 0 to `gap`
};

}  // namespace Game::Scripts::Scenarios
