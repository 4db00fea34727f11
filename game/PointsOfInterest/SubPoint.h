#pragma once
#include "game/Common/DebugPen.h"

/// A node of the ways up: chains of linked nodes lead from the floor to shelves and cupboards.
class SubPoint : public Component {
public:
    /// All enabled sub points, including points of interest, in the order in which they were enabled.
    static const std::vector<Ref<SubPoint>>& allSubPoints();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnStart() override;  // makes its links mutual

    /// Whether the debug view draws the line from here to there.
    virtual bool DrawLink(const SubPoint& /*point*/) const { return true; }
    virtual void DrawDebug(DebugPen& pen) const;

    int level = 0;  // 0 on the floor, 1 below 1.1 m, 2 higher
    std::vector<Ref<SubPoint>> links;
    FIELDS(level, links)
};
