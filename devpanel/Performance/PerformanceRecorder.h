/*
 * Keeps a bounded history of a measured value together with its name and latest reading. Callers
 * hand values to the general recorder, while the profiler recorder fetches its own through a
 * function and then stores it by way of the base class.
 */
#pragma once
#include <functional>

#include "engine/core/Log.h"
#include "general/CircularBuffer.h"
#include "general/Extensions.h"

namespace Module::General::Analytics::Performance {

/// The latest samples of one value, oldest first.
template <class T> class CustomPerformanceRecorder : public CircularBuffer<T> {
public:
    CustomPerformanceRecorder(int capacity, std::string name) : CircularBuffer<T>(capacity), name(std::move(name)) {}
    virtual ~CustomPerformanceRecorder() = default;

    const std::string& Name() const { return name; }
    // Before the first sample this is the zero value of T.
    virtual T CurrentValue() const { return currentValue; }
    virtual void SampleValue(T value) {
        currentValue = value;
        this->PushBack(value);
    }
    std::string ToString() const { return (name.empty() ? "" : name + ": ") + Extensions::CollectionToString(*this); }

private:
    std::string name;
    T currentValue{};
};

/// Reads one of the engine's own counters.
class CustomProfilerRecorder final : public CustomPerformanceRecorder<int64_t> {
public:
    CustomProfilerRecorder(int capacity, std::string name, std::function<int64_t()> recorder)
        : CustomPerformanceRecorder(capacity, std::move(name)), recorder(std::move(recorder)) {}

    // Asks the counter anew, so the result can differ from the newest stored sample.
    int64_t CurrentValue() const override { return recorder(); }
    /// Records the counter's present value and ignores the argument.
    void SampleValue(int64_t value = 0) override {
        if (value != 0)
            engine::Log::Warning("You don't need to pass the value to SampleValue() of CustomProfilerRecorder.");
        // The qualified name calls the base version; an unqualified call would recurse without
        // end. The counter is read once, so the stored value and the buffer agree.
        CustomPerformanceRecorder::SampleValue(CurrentValue());
    }

private:
    std::function<int64_t()> recorder;
};

}  // namespace Module::General::Analytics::Performance
