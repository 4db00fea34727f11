/*
 * Describes the machine from Linux kernel files, os-release and a few system calls. Nothing is
 * cached here: each call reads its sources again, and Line collects the whole record anew. A file
 * that cannot be opened gives an empty text instead of an error, and the callers choose a fallback
 * or leave the item out.
 */
#include "engine/platform/DeviceInfo.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/core/Text.h"
#include "engine/platform/Window.h"

namespace engine {

namespace {

std::string FirstLineOf(const std::filesystem::path& file) {
    std::string line;
    std::ifstream stream(file);
    std::getline(stream, line);
    return Trim(line);
}

/// The value that follows `key` and the separator in the file, without quotes.
std::string ValueIn(const char* file, std::string_view key, char separator) {
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        // The text before the first separator must equal the whole key, so "NAME" does not match
        // "PRETTY_NAME". The first matching line wins; /proc/cpuinfo can repeat "model name" for
        // each processor.
        const size_t middle = line.find(separator);
        if (middle == std::string::npos || Trim(line.substr(0, middle)) != key) continue;
        const std::string value = Trim(line.substr(middle + 1));
        return value.size() > 1 && value[0] == '"' ? value.substr(1, value.size() - 2) : value;
    }
    return "";
}

std::filesystem::path BatteryFolder() {
    std::error_code none;
    // With the error code, a missing folder gives an empty loop instead of an exception. Supplies
    // whose scope is "Device" power peripherals such as a wireless mouse, not this machine.
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", none))
        if (FirstLineOf(supply.path() / "type") == "Battery" && FirstLineOf(supply.path() / "scope") != "Device")
            return supply.path();
    return {};
}

}  // namespace

DeviceInfo DeviceInfo::Read() {
    utsname kernel{};
    uname(&kernel);
    DeviceInfo info;
    info.name = kernel.nodename;
    info.model = FirstLineOf("/sys/devices/virtual/dmi/id/product_name");
    const std::string system = ValueIn("/etc/os-release", "PRETTY_NAME", '=');
    info.operatingSystem = (system.empty() ? "" : system + ", ") + kernel.sysname + " " + kernel.release;
    info.processor = ValueIn("/proc/cpuinfo", "model name", ':');
    // Some processors have no "model name" line; then the architecture, such as "aarch64", is
    // used.
    if (info.processor.empty()) info.processor = kernel.machine;
    info.processorCount = int(std::thread::hardware_concurrency());
    // The product is made in 64 bits, then shifted to megabytes: 2097152 pages of 4096 bytes give
    // 8192.
    info.memoryMegabytes = int(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
    if (const Window* window = Window::Current()) info.graphicsCard = window->GraphicsCard();
    return info;
}

std::optional<float> DeviceInfo::BatteryLevel() {
    const std::filesystem::path battery = BatteryFolder();
    if (battery.empty()) return std::nullopt;
    // The kernel writes whole percent: "87" gives 0.87.
    return float(ParseNumber(FirstLineOf(battery / "capacity"))) / 100;
}

bool DeviceInfo::IsCharging() {
    const std::filesystem::path battery = BatteryFolder();
    return !battery.empty() && FirstLineOf(battery / "status") == "Charging";
}

int DeviceInfo::UsedMegabytes() {
    // statm counts in pages, the total size first and then the part held in memory: 51200 resident
    // pages of 4096 bytes are 200 MB.
    int64_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return int(resident * sysconf(_SC_PAGESIZE) >> 20);
}

std::string DeviceInfo::Line() {
    const DeviceInfo info = Read();
    std::string line = info.operatingSystem;
    if (!info.model.empty()) line += "; " + info.model;
    line += "; " + std::to_string(info.processorCount) + " x " + info.processor + "; " +
            std::to_string(info.memoryMegabytes) + " MB";
    return info.graphicsCard.empty() ? line : line + "; " + info.graphicsCard;
}

}  // namespace engine
