#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// A bar that shows how much of the game's allocated memory is in use.
class ProfilerMemoryBlock final : public Widget {
public:
    void Initialize(Section& section) override;
    void OnEnabled() override { TriggerRefresh(); }
    void TriggerRefresh();
    /// Unloads everything that is not in use and can be loaded again, and returns the memory to the system.
    void TriggerCleanup();
    Node Shown() const override { return CurrentUsedText; }

    std::string CurrentUsedText, TotalAllocatedText;
    int used = 0, total = 0;  // megabytes

private:
    void RefreshSeldom();
    double lastRefresh = 0;
};

/// For the memory of a managed heap. There is none, which is what it shows.
class ProfilerManagedBlock final : public Widget {
public:
    static constexpr const char* NotSupportedMessage = "Managed heap: not supported";
    Node Shown() const override { return NotSupportedMessage; }
};

}  // namespace Probeway::DevPanel
