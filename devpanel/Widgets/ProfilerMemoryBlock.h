#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// A bar: how much of the memory that the game holds is in use.
class ProfilerMemoryBlock final : public Widget {
public:
    void Initialize(Section& section) override;
    void OnEnabled() override { TriggerRefresh(); }
    void TriggerRefresh();
    /// Unloads what nobody uses and can be made again, and gives the memory back to the system.
    void TriggerCleanup();
    Node Shown() const override { return CurrentUsedText; }

    std::string CurrentUsedText, TotalAllocatedText;
    int used = 0, total = 0;  // megabytes

private:
    void RefreshSeldom();
    double lastRefresh = 0;
};

/// Of a managed heap: there is none here, and it says so.
class ProfilerManagedBlock final : public Widget {
public:
    static constexpr const char* NotSupportedMessage = "Managed heap: not supported";
    Node Shown() const override { return NotSupportedMessage; }
};

}  // namespace Probeway::DevPanel
