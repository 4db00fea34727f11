#pragma once
#include <optional>
#include <string>

namespace engine {

/// The machine that the game runs on, as far as it tells. Unknown texts are empty, unknown numbers 0.
struct DeviceInfo {
    std::string name;  // the name that its owner gave it; private, so Line() leaves it out
    std::string model;
    std::string operatingSystem;  // with its version
    std::string processor;
    int processorCount = 0;
    int memoryMegabytes = 0;
    std::string graphicsCard;  // empty while there is no window

    static DeviceInfo Read();
    /// 0 to 1; none on machines without a battery.
    static std::optional<float> BatteryLevel();
    static bool IsCharging();
    /// The memory that the game uses now.
    static int UsedMegabytes();
    /// All but the name in one line, for logs.
    static std::string Line();
};

}  // namespace engine
