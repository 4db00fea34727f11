#pragma once

/// Reports to analytics how far players get: each level once, and each day on which they come back once.
struct Milestones {
    /// Reports all levels up to this one that were not reported yet, also in earlier runs.
    static void ReportLevel(int level, int levelMax);
    /// Days 1 to 7 and 14 after the first start.
    static void ReportRetention();
};
