#pragma once
// Who knows what time it really is, when a player may have turned the device's clock.

#include <atomic>
#include <string>
#include <vector>

#include "engine/Prelude.h"

namespace Corvale::Realtime {

/// Says that nobody could tell the time.
inline constexpr DateTime ValidationFailedDateTime{};

class ITimeValidator {
public:
    virtual ~ITimeValidator() = default;
    /// Whether whoever was asked last has answered.
    virtual bool IsValidationAvailable() const = 0;
    /// The trusted time in UTC, or `ValidationFailedDateTime`.
    virtual DateTime ValidDateTimeNow() = 0;
    /// False: the answer may take seconds and is better waited for in the background.
    virtual bool AnswersAtOnce() const { return true; }
};

/// Believes the device.
class SimpleTimeValidator final : public ITimeValidator {
public:
    bool IsValidationAvailable() const override { return true; }
    DateTime ValidDateTimeNow() override { return Calendar::UtcNow(); }
};

/// Asks time servers; the latest of their answers counts.
class NtpTimeValidator final : public ITimeValidator {
public:
    /// Host names, each perhaps with ":port".
    explicit NtpTimeValidator(std::vector<std::string> ntpServers) : ntpServers(std::move(ntpServers)) {}
    /// Those of `ServiceHosts`. Where scripts and tests stand in for the network, nobody is asked.
    NtpTimeValidator();

    bool IsValidationAvailable() const override { return isAvailable; }
    DateTime ValidDateTimeNow() override;
    bool AnswersAtOnce() const override { return ntpServers.empty(); }

    /// What a server's reply says; `ValidationFailedDateTime` for one that is cut short or empty.
    static DateTime TimeOf(const std::string& reply);

private:
    static DateTime Ask(const std::string& server);
    std::vector<std::string> ntpServers;
    std::atomic<bool> isAvailable{false};  // written in the background
};

}  // namespace Corvale::Realtime
