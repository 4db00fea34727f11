/*
 * Turns the allocator's statistics into numbers and texts for the memory bar, at most about once a
 * second after performance updates, and at once when the widget is enabled or a cleanup has run.
 */
#include "devpanel/Widgets/ProfilerMemoryBlock.h"

#include <malloc.h>

#include "devpanel/Performance/PerformanceAnalytics.h"
#include "engine/audio/SoundMemory.h"
#include "engine/render/PictureStore.h"
#include "engine/render/Renderer.h"

namespace Probeway::DevPanel {

using Module::General::Analytics::Performance::PerformanceAnalytics;

REGISTER(Probeway::DevPanel::ProfilerMemoryBlock, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::ProfilerManagedBlock, Probeway::DevPanel::Widget)

void ProfilerMemoryBlock::Initialize(Section& section) {
    Widget::Initialize(section);
    PerformanceAnalytics::OnUpdateFinished.Add(this, &ProfilerMemoryBlock::RefreshSeldom);
}

void ProfilerMemoryBlock::RefreshSeldom() {
    if (Time::RealNow() - lastRefresh <= 1) return;
    lastRefresh = Time::RealNow();
    TriggerRefresh();
}

void ProfilerMemoryBlock::TriggerRefresh() {
    const struct mallinfo2 memory = mallinfo2();
    // Blocks that malloc got by mmap are counted in `hblkhd` and not in `arena`, so they are added
    // to both sums. The shift by 20 turns bytes into whole megabytes, rounded down.
    total = int((memory.arena + memory.hblkhd) >> 20);
    used = int((memory.uordblks + memory.hblkhd) >> 20);
    TotalAllocatedText = Format("Reserved: <color=#FFFFFF>{0}</color>MB", total);
    CurrentUsedText = Format("<color=#FFFFFF>{0}</color>MB", used);
}

void ProfilerMemoryBlock::TriggerCleanup() {
    ForgetIdleSounds();
    PictureStore::DropUnused();
    Renderer::DropUnused();
    // Comes after the drops, because it can only give back memory that is already free.
    malloc_trim(0);
    TriggerRefresh();
}

}  // namespace Probeway::DevPanel
