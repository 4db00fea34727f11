/*
 * Collects facts about the device, build, display and graphics as titled rows, grouped by
 * category, and turns them into text or a report. The constructor fills the list once: fixed rows
 * keep what was read at that moment, and live rows run their function again at each reading.
 * Graphics facts need a current window, so a service built without one keeps empty texts and zeros
 * for them. Readers go through GetInfo() or CreateReport(), and both end in InfoEntry::Value(),
 * which turns a standard exception into text.
 */
#include "devpanel/Performance/StandardSystemInformationService.h"

#include <epoxy/gl.h>

#include <cxxabi.h>

#include "devpanel/Performance/PerformanceAnalytics.h"
#include "engine/audio/AudioDevice.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/DeviceInfo.h"
#include "engine/platform/Window.h"
#include "engine/render/CameraView.h"
#include "general/Extensions.h"

namespace Module::General::Analytics::Performance {

// A live getter may throw, and one bad row should not stop the whole list from being shown. Only
// exceptions derived from std::exception are caught; others pass through.
InfoEntry::Info InfoEntry::Value() const {
    try {
        return valueGetter();
    } catch (const std::exception& fault) {
        int status = 0;
        // The demangled name is allocated with malloc, hence std::free as the deleter. A
        // std::out_of_range becomes "Error (std::out_of_range)"; if demangling fails, the raw type
        // name is shown.
        const std::unique_ptr<char, void (*)(void*)> name(
            abi::__cxa_demangle(typeid(fault).name(), nullptr, nullptr, &status), std::free);
        return Format("Error ({0})", status == 0 ? name.get() : typeid(fault).name());
    }
}

namespace {

std::string GraphicsText(unsigned name) {
    // OpenGL may only be asked while a context exists. The null check below matters too, because a
    // std::string must not be built from a null pointer.
    const GLubyte* text = Window::Current() ? glGetString(name) : nullptr;
    return text ? reinterpret_cast<const char*>(text) : "";
}
int64_t GraphicsNumber(unsigned name) {
    // Stays 0 when there is no window or the driver rejects the name.
    GLint value = 0;
    if (Window::Current()) glGetIntegerv(name, &value);
    return value;
}

// Widened before the shift, because 4096 megabytes are 2^32 bytes and would not fit an int.
std::string Megabytes(int megabytes) { return FileUtility::GetBytesReadable(int64_t(megabytes) << 20); }

/// Empty when the graphics card does not provide this.
std::string GraphicsMemory() {
    // Four elements, because the second query below writes four numbers; the first writes one.
    // Only element 0 is used. It is the dedicated memory in the first case and the free texture
    // memory in the second.
    GLint kilobytes[4] = {};
    if (Window::Current() && epoxy_has_gl_extension("GL_NVX_gpu_memory_info"))
        glGetIntegerv(GL_GPU_MEMORY_INFO_DEDICATED_VIDMEM_NVX, kilobytes);
    else if (Window::Current() && epoxy_has_gl_extension("GL_ATI_meminfo"))
        glGetIntegerv(GL_TEXTURE_FREE_MEMORY_ATI, kilobytes);
    // Both queries answer in kilobytes: 8388608 >> 10 gives 8192 megabytes. A 0 means that neither
    // extension answered.
    return kilobytes[0] > 0 ? Megabytes(kilobytes[0] >> 10) : "";
}

InfoEntry::Info NameOfLevel() {
    const Scene* scene = Scenes::Main();
    return scene ? Format("{0} (Index: {1})", scene->name, scene->buildIndex) : "None";
}

/// What the engine's renderer uses, no matter what else the graphics card can do.
constexpr std::pair<const char*, bool> RENDERER_FEATURES[] = {
    {"Multi Threaded", false},
    {"Hidden Service Removal (GPU)", false},
    {"Uniform Array Indexing (Fragment Shaders)", true},
    {"Shadows", true},
    {"Raw Depth Sampling (Shadows)", true},
    {"Motion Vectors", false},
    {"Cubemaps", false},
    {"Image Effects", false},
    {"3D Textures", false},
    {"2D Array Textures", false},
    {"3D Render Textures", false},
    {"Cubemap Array Textures", false},
    {"Copy Texture Support", true},
    {"Compute Shaders", false},
    {"Instancing", true},
    {"Hardware Quad Topology", false},
    {"32-bit index buffer", true},
    {"Sparse Textures", false},
};

// The two rows that use GraphicsNumber() ask the driver; the others state what the engine is built
// to do.
StandardSystemInformationService::Rows GraphicsFeatures() {
    StandardSystemInformationService::Rows rows = {InfoEntry::Create("UV Starts at top", false),
                                                   InfoEntry::Create("Shader Level", int64_t(33))};
    for (const auto& [name, isThere] : RENDERER_FEATURES) rows.push_back(InfoEntry::Create(name, isThere));
    rows.push_back(InfoEntry::Create("Render Target Count", GraphicsNumber(GL_MAX_DRAW_BUFFERS)));
    rows.push_back(InfoEntry::Create("Separated Render Targets Blend", false));
    rows.push_back(InfoEntry::Create("Multisampled Textures", GraphicsNumber(GL_MAX_COLOR_TEXTURE_SAMPLES)));
    rows.push_back(InfoEntry::Create("Texture Wrap Mirror Once", int64_t(0)));
    rows.push_back(InfoEntry::Create("Reversed Z Buffer", false));
    return rows;
}

std::string TextOfInfo(const InfoEntry::Info& value, const std::string& tick, const std::string& cross) {
    if (const bool* isSo = std::get_if<bool>(&value)) return *isSo ? tick : cross;
    if (const int64_t* whole = std::get_if<int64_t>(&value)) return std::to_string(*whole);
    if (const float* number = std::get_if<float>(&value)) return TextArg(*number).Show("");
    // The other three alternatives are handled above, so only the string is left and this cannot
    // throw. A new type in Info needs its own branch before this line.
    return std::get<std::string>(value);
}

}  // namespace

// The order of the Add() calls is the order in which GetCategories() lists the names.
StandardSystemInformationService::StandardSystemInformationService() {
    const DeviceInfo device = DeviceInfo::Read();
    // Texts are wrapped in std::string because a bare literal can convert to bool under the older
    // rules of std::variant, and would then be shown as a tick. The int64_t casts likewise pick
    // their alternative explicitly.
    Add("System",
        {InfoEntry::Create("Operating System", device.operatingSystem),
         InfoEntry::Create("Device Name", device.name, true), InfoEntry::Create("Device Type", std::string("Desktop")),
         InfoEntry::Create("Device Model", device.model), InfoEntry::Create("CPU Type", device.processor),
         InfoEntry::Create("CPU Count", int64_t(device.processorCount)),
         InfoEntry::Create("System Memory", Megabytes(device.memoryMegabytes))});
    // Without a battery level the category does not exist at all, so take names from
    // GetCategories() instead of assuming it.
    if (const std::optional<float> battery = DeviceInfo::BatteryLevel())
        Add("Battery", {InfoEntry::Create("Status", std::string(DeviceInfo::IsCharging() ? "Charging" : "Discharging")),
                        InfoEntry::Create("Battery Level", *battery)});
#ifdef NDEBUG
    constexpr bool isDebug = false;
#else
    constexpr bool isDebug = true;
#endif
    // getenv returns null when the variable is not set, which becomes an empty text below.
    const char* language = std::getenv("LANG");
    Add("Engine", {InfoEntry::Create("Version", AppInfo::Version()), InfoEntry::Create("Debug", isDebug),
                   InfoEntry::Create("System Language", std::string(language ? language : "")),
                   InfoEntry::Create("Platform", std::string("Linux")),
                   InfoEntry::Create("Install Mode", std::string("Developer build")),
                   InfoEntry::Create("Sandbox", std::string("None")), InfoEntry::Create("Compiled", std::string("Yes")),
                   InfoEntry::Create("Application Version", AppInfo::Version())});
    // These functions outlive the constructor, so they capture nothing by reference and look up
    // the window or screen size at each call.
    const auto resolution = [] { return Format("{0}x{1}", int(ScreenSize::Get().x), int(ScreenSize::Get().y)); };
    // Scales from 96 dots at one pixel per point: a ratio of 1.5 gives 144. Without a window it is
    // 0.
    const auto dotsPerInch = [] { return Window::Current() ? 96 * Window::Current()->PixelsPerPoint().x : 0.0f; };
    const auto isFullScreen = [] { return Window::Current() && Window::Current()->IsFullScreen(); };
    const auto fullScreenMode = [isFullScreen] { return std::string(isFullScreen() ? "Borderless" : "Windowed"); };
    const auto orientation = [] {
        // A square screen counts as landscape.
        return std::string(ScreenSize::Get().x >= ScreenSize::Get().y ? "Landscape" : "Portrait");
    };
    Add("Display",
        {InfoEntry::CreateLive("Resolution", resolution), InfoEntry::CreateLive("DPI", dotsPerInch),
         InfoEntry::CreateLive("Fullscreen", isFullScreen), InfoEntry::CreateLive("Fullscreen Mode", fullScreenMode),
         InfoEntry::CreateLive("Orientation", orientation)});
    // The start time is shared by the scene handler, which resets it, and the row that reads it.
    // Both run after the constructor has returned, so a local variable would be gone by then.
    // Until a scene is loaded, the time counts from here.
    const auto sceneBegan = std::make_shared<double>(Time::Now());
    Scenes::OnLoaded().Add(PerformanceAnalytics::Instance().Get(), [sceneBegan] { *sceneBegan = Time::Now(); });
    Add("Runtime", {InfoEntry::CreateLive("Play Time", [] { return float(Time::RealNow()); }),
                    InfoEntry::CreateLive("Level Play Time", [sceneBegan] { return float(Time::Now() - *sceneBegan); }),
                    InfoEntry::CreateLive("Current Level", NameOfLevel),
                    InfoEntry::Create("Quality Level", std::string("Default (0)"))});
    Add("Features", {InfoEntry::Create("Location", false), InfoEntry::Create("Accelerometer", false),
                     InfoEntry::Create("Gyroscope", false), InfoEntry::Create("Vibration", false),
                     InfoEntry::Create("Audio", true)});
    // Read once, as the driver's answers are not expected to change while the game runs.
    Add("Graphics - Device", {InfoEntry::Create("Device Name", GraphicsText(GL_RENDERER)),
                              InfoEntry::Create("Device Vendor", GraphicsText(GL_VENDOR)),
                              InfoEntry::Create("Device Version", GraphicsText(GL_VERSION)),
                              InfoEntry::Create("Graphics Memory", GraphicsMemory()),
                              InfoEntry::Create("Max Tex Size", GraphicsNumber(GL_MAX_TEXTURE_SIZE))});
    Add("Graphics - Features", GraphicsFeatures());
}

std::vector<std::string> StandardSystemInformationService::GetCategories() const {
    std::vector<std::string> names;
    for (const auto& [name, rows] : info) names.push_back(name);
    return names;
}

const StandardSystemInformationService::Rows& StandardSystemInformationService::GetInfo(
    const std::string& category) const {
    // Static, so that the reference returned for an unknown category stays valid.
    static const Rows none;
    if (const auto* found = FindFirst(info, [&](const auto& one) { return one.first == category; }))
        return found->second;
    Log::Error(Format("[SystemInformationService] Category not found: {0}", category));
    return none;
}

std::string StandardSystemInformationService::GetDefaultSetString(const std::string& category,
                                                                  const std::string& nameColor,
                                                                  const std::string& tickChar,
                                                                  const std::string& crossChar) const {
    return InfoBlockToString(GetInfo(category), nameColor, tickChar, crossChar);
}

// Pads each title to the longest one plus 3 spaces, so values line up in a font of fixed width.
// Beside "Fullscreen Mode" with 15 characters, "DPI" is followed by 15 - 3 + 3 = 15 spaces. No
// rows give an empty text.
std::string StandardSystemInformationService::InfoBlockToString(const Rows& rows, const std::string& nameColor,
                                                                const std::string& tickChar,
                                                                const std::string& crossChar) {
    int width = 0;
    // Counts characters and not bytes, or titles with accents would shift their values.
    for (const InfoEntry& row : rows) width = std::max(width, Utf8Length(row.Title));
    std::string text;
    for (const InfoEntry& row : rows) {
        // Puts the break between rows, so the text does not end with an empty line.
        if (!text.empty()) text += "\n";
        text += "<color=" + nameColor + ">" + row.Title + ": </color>" +
                std::string(size_t(width - Utf8Length(row.Title) + 3), ' ');
        text += TextOfInfo(row.Value(), tickChar, crossChar);
    }
    return text;
}

// Live rows are evaluated now, so the report is a snapshot. The maps sort by name and drop the
// display order; if a title occurs twice in a category, the later row wins. A category appears
// only once a row is stored in it, so one with nothing but private rows is left out when those are
// excluded.
std::map<std::string, std::map<std::string, InfoEntry::Info>> StandardSystemInformationService::CreateReport(
    bool includePrivate) const {
    std::map<std::string, std::map<std::string, InfoEntry::Info>> report;
    for (const auto& [name, rows] : info)
        for (const InfoEntry& row : rows)
            if (includePrivate || !row.IsPrivate) report[name][row.Title] = row.Value();
    return report;
}

StandardSystemInformationService::Rows StandardSystemInformationService::GetStatisticsSet() {
    Rows rows;
    const Ref<PerformanceAnalytics> analytics = PerformanceAnalytics::Instance();
    // Without the service there is nothing to read, and the caller gets no rows.
    if (!analytics) return rows;
    const RenderMetrics& render = analytics->RenderMetrics;
    for (const CustomProfilerRecorder* series :
         {&render.Batches, &render.Vertices, &render.DrawCalls, &render.ShadowCaster, &render.SetPassCalls}) {
        // Holds a plain pointer to a series inside the service, so the rows must not be read after
        // the service is destroyed. While sampling is off they go on showing the last counted
        // difference.
        const auto value = [series]() -> InfoEntry::Info { return series->CurrentValue(); };
        rows.push_back(InfoEntry::CreateLive(series->Name(), value));
    }
    return rows;
}

}  // namespace Module::General::Analytics::Performance
