/*
 * Plays an analytics service that writes its reports to memory and to a log file. Services
 * register themselves with one shared desk, which holds the delay, the outcome of a start and the
 * attribution. Start and AskAttribution only store a callback, and Advance calls it later. Report
 * drops everything until Advance or StartNow has made the service ready.
 */
#include "engine/platform/AnalyticsService.h"

#include <filesystem>
#include <fstream>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/platform/AppInfo.h"

namespace engine {

struct AnalyticsDesk {
    std::vector<AnalyticsService*> services;
    float delay = 0;
    bool working = true;
    AnalyticsService::Attribution attribution;

    static AnalyticsDesk& Get() {
        static AnalyticsDesk* desk =
            new AnalyticsDesk;  // never destroyed, because services may be static objects that end later
        return *desk;
    }
    static constexpr uintmax_t LARGEST_FILE = 4 << 20;
    static constexpr size_t MOST_LINES = 5000;  // kept in memory

    static std::string FileOf(const std::string& name) {
        const std::string folder = AppInfo::SavePath("analytics");
        if (folder.empty()) return "";
        std::error_code ignored;
        std::filesystem::create_directories(folder, ignored);
        return folder + "/" + name + ".log";
    }
    static void BeginAnewWhenLarge(const std::string& name);
};

// The desk keeps this address, so the object must stay where it is until its destructor takes it
// off the list.
AnalyticsService::AnalyticsService(std::string name) : name(std::move(name)) {
    AnalyticsDesk::Get().services.push_back(this);
}

AnalyticsService::~AnalyticsService() { std::erase(AnalyticsDesk::Get().services, this); }

// whenReady must not be empty: Advance takes an empty one to mean that no start is pending, and
// would pass the service over.
void AnalyticsService::Start(std::function<void(bool)> whenReady) {
    AnalyticsDesk::BeginAnewWhenLarge(name);
    ready = std::move(whenReady);
    secondsStarting = 0;
}

bool AnalyticsService::StartNow() {
    AnalyticsDesk::BeginAnewWhenLarge(name);
    return isReady = AnalyticsDesk::Get().working;
}

void AnalyticsDesk::BeginAnewWhenLarge(const std::string& name) {
    const std::string file = FileOf(name);
    std::error_code fault;
    // On failure, as when there is no file yet, file_size returns the largest uintmax_t, which
    // passes the comparison; so `fault` is checked after it.
    if (!file.empty() && std::filesystem::file_size(file, fault) > LARGEST_FILE && !fault)
        std::filesystem::rename(file, file + ".old", fault);
}

void AnalyticsService::Report(const std::string& what, const std::string& details) {
    if (!isReady) return;
    const std::string line = details.empty() ? what : what + "  " + details;
    // At 5000 lines the oldest 2500 go in one step, so the rest need not be shifted on each
    // report.
    if (lines.size() >= AnalyticsDesk::MOST_LINES) lines.erase(lines.begin(), lines.begin() + long(lines.size() / 2));
    lines.push_back(line);
    const std::string file = AnalyticsDesk::FileOf(name);
    if (!file.empty())
        std::ofstream(file, std::ios::app) << Calendar::UtcNow().Text().substr(0, 19) << "  " << line << "\n";
}

const AnalyticsService* AnalyticsService::Find(const std::string& name) {
    for (const AnalyticsService* service : AnalyticsDesk::Get().services)
        if (service->name == name) return service;
    return nullptr;
}

void AnalyticsService::SetDelay(float seconds) { AnalyticsDesk::Get().delay = seconds; }
void AnalyticsService::SetWorking(bool working) { AnalyticsDesk::Get().working = working; }

void AnalyticsService::SetAttribution(Attribution attribution) {
    AnalyticsDesk::Get().attribution = std::move(attribution);
}
// Holds one question: asking again before the next Advance replaces the first callback.
void AnalyticsService::AskAttribution(std::function<void(const Attribution&)> answer) {
    attributionAsked = std::move(answer);
}

void AnalyticsService::Advance(float realSeconds) {
    const AnalyticsDesk& desk = AnalyticsDesk::Get();
    // By index, because a callback may add another service.
    const std::vector<AnalyticsService*>& services = desk.services;
    for (size_t i = 0; i < services.size(); ++i) {
        AnalyticsService* service = services[i];
        if (!service->ready || (service->secondsStarting += realSeconds) < desk.delay) continue;
        service->isReady = desk.working;
        // The callback is taken out before the call, so it runs once and may itself call Start.
        // isReady is set by then, so after a successful start it can also report.
        std::exchange(service->ready, nullptr)(desk.working);
    }
    // Attributions come last, because a callback may report to other services, which are ready by now.
    for (size_t i = 0; i < services.size(); ++i)
        if (services[i]->attributionAsked) std::exchange(services[i]->attributionAsked, nullptr)(desk.attribution);
}

}  // namespace engine
