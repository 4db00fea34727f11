#pragma once
// An outside service that counts what players do, as a client sees it. On the desktop nobody counts:
// each service is a log file that people can read.

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {

class AnalyticsService {
public:
    /// Writes analytics/NAME.log in the save folder; one that has grown large is begun anew.
    explicit AnalyticsService(std::string name);
    ~AnalyticsService();
    AnalyticsService(const AnalyticsService&) = delete;
    AnalyticsService& operator=(const AnalyticsService&) = delete;

    /// `ready(true)` comes in one of the next frames, or false when the service cannot run here.
    void Start(std::function<void(bool)> ready);
    /// For services that start at once. False when this one cannot run here.
    bool StartNow();
    bool IsReady() const { return isReady; }
    /// A line: the date, what happened, and its details as text. Nothing before the service is ready.
    void Report(const std::string& what, const std::string& details = "");

    const std::string& Name() const { return name; }
    /// The lines of this run, without dates.
    const std::vector<std::string>& Lines() const { return lines; }
    /// Null when there is no such service.
    static const AnalyticsService* Find(const std::string& name);

    /// How long services take to start, and whether they can (testers and scripts).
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
