#pragma once
// Stands in for the analytics services of a phone, which count what players do. Here each service only writes a
// readable log file.

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {

class AnalyticsService {
public:
    /// Writes to analytics/NAME.log in the save folder. When the file has grown large, a new one is begun.
    explicit AnalyticsService(std::string name);
    ~AnalyticsService();
    AnalyticsService(const AnalyticsService&) = delete;
    AnalyticsService& operator=(const AnalyticsService&) = delete;

    /// `ready(true)` comes in one of the next frames, or false when the service cannot run here.
    void Start(std::function<void(bool)> ready);
    /// Starts the service at once. False when it cannot run here.
    bool StartNow();
    bool IsReady() const { return isReady; }
    /// A line: the date, what happened, and its details as text. Nothing before the service is ready.
    void Report(const std::string& what, const std::string& details = "");

    const std::string& Name() const { return name; }
    /// The lines of this run, without dates.
    const std::vector<std::string>& Lines() const { return lines; }
    /// Null when there is no such service.
    static const AnalyticsService* Find(const std::string& name);

    /// For testers and scripts: how long services take to start, and whether they can start at all.
    static void SetDelay(float seconds);
    static void SetWorking(bool working);
    /// Which advert has brought this player to the game, as an attribution service knows it; empty when none did.
    using Attribution = std::map<std::string, std::string>;
    static void SetAttribution(Attribution attribution);
    void AskAttribution(std::function<void(const Attribution&)> answer);
    static void Advance(float realSeconds);

private:
    std::string name;
    std::vector<std::string> lines;
    std::function<void(bool)> ready;
    std::function<void(const Attribution&)> attributionAsked;
    float secondsStarting = 0;
    bool isReady = false;
};

}  // namespace engine
