#pragma once
#include "devpanel/Performance/PerformanceAnalytics.h"
#include "devpanel/Widgets/GroupWidget.h"
#include "devpanel/Widgets/OverlayWidget.h"
#include "general/DataSaveHolder.h"

namespace Probeway::DevPanel {

using Module::General::Analytics::Performance::IFrameDataProvider;

/// The data of both charts: how long the last frames took, and the number of frames per second.
class FramesReadout {
public:
    /// Updates the data every `UpdateFrequency` seconds of real time.
    void Refresh();
    /// Milliseconds of the last frames, the oldest first.
    std::vector<float> FrameMilliseconds() const;

    std::string textFps;
    float UpdateFrequency = 1;

private:
    double nextUpdate = 0;
};

/// The chart on a page.
class FramesChartWidget final : public Widget {
public:
    static Ref<FramesChartWidget> Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group = nullptr);
    void Refresh() { readout.Refresh(); }
    void OnTick() override { Refresh(); }
    Node Shown() const override { return readout.textFps; }
    FramesReadout readout;
};

/// The chart over the game.
class FramesChartFloatingWidget final : public OverlayWidget {
public:
    struct Data {
        static constexpr const char* TYPE =
            "Probeway.DevPanel.FramesChartFloatingWidget+FramesChartSaveData+Data, DevPanel";
        static constexpr float DEFAULT_SIZE_FACTOR = 1;
        bool IsFirstSave = true, IsActive = true, IsDrag = false;
        float SizeFactor = DEFAULT_SIZE_FACTOR;
        SerializableVector3 Position;
        FIELDS(IsFirstSave, IsActive, IsDrag, SizeFactor, Position)
    };
    void Initialize(int index) override;
    using OverlayWidget::Initialize;
    void Refresh() { readout.Refresh(); }
    Node Shown() const override { return readout.textFps; }
    FramesReadout readout;
};

/// The line in the corner: frames per second and the memory of the device.
class SystemMetricWidget final : public OverlayWidget {
public:
    struct Data {
        static constexpr const char* TYPE = "Probeway.DevPanel.SystemMetricWidget+SystemMetricSaveData+Data, DevPanel";
        static constexpr float DEFAULT_SIZE_FACTOR = 1, DEFAULT_UPDATE_RATE = 0.1f;
        bool IsFirstSave = true, IsActive = true, IsDrag = false;
        float SizeFactor = DEFAULT_SIZE_FACTOR, UpdateRate = DEFAULT_UPDATE_RATE;
        SerializableVector3 Position;
        FIELDS(IsFirstSave, IsActive, IsDrag, SizeFactor, UpdateRate, Position)
    };
    void Initialize(int index) override;
    using OverlayWidget::Initialize;
    /// In seconds; 0: every frame.
    void SetUpdateRate(float rate) { updateFrequency = std::max(rate, 0.0f); }
    void Refresh();
    Node Shown() const override { return textFps + ", " + memoryText; }
    /// Coloured red when the device has little memory, otherwise yellow or green.
    static std::string MemoryText(int megabytes);

    std::string textFps, memoryText;

private:
    float updateFrequency = 1;
    double nextUpdate = 0;
};

/// The saved state of an overlay. Every change is written to disk at once.
template <class T> class OverlaySaveData : public Module::General::DataSaveHolder<T> {
public:
    /// Starts with defaults when the saved text cannot be read.
    static std::unique_ptr<OverlaySaveData> Load(const std::string& prefsKey) {
        std::unique_ptr<OverlaySaveData> loaded;
        if (Guarded(nullptr, prefsKey.c_str(), [&] { loaded.reset(new OverlaySaveData(prefsKey)); })) return loaded;
        Preferences::Delete(prefsKey);
        return std::unique_ptr<OverlaySaveData>(new OverlaySaveData(prefsKey));
    }
    const T& Get() const { return this->data; }
    template <class Value> void Set(Value T::*field, const Value& value) {
        this->data.*field = value;
        this->SaveData();
    }

private:
    explicit OverlaySaveData(const std::string& prefsKey) : Module::General::DataSaveHolder<T>(prefsKey) {}
};

}  // namespace Probeway::DevPanel
