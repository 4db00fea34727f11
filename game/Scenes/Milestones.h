#pragma once

/// What the makers hear of a player's way: each level once, each day of coming back once.
struct Milestones {
    /// Also those that were skipped, in order; after a restart none is told again.
    static void ReportLevel(int level, int levelMax);
    /// Days 1 to 7 and 14 after the first start.
    static void ReportRetention();
};
