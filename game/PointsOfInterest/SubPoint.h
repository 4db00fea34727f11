#pragma once
#include "engine/Prelude.h"

/// A node of the way up: chains of linked nodes lead from the floor to shelves and cupboards.
class SubPoint : public Component {
public:
    /// Every one that is on, points of interest included, in the order they came.
    static const std::vector<Ref<SubPoint>>& allSubPoints();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnStart() override;  // makes its links mutual

    int level = 0;  // 0 on the floor, 1 below 1.1 m, 2 higher
    std::vector<Ref<SubPoint>> links;
    FIELDS(level, links)
};
