#pragma once
// Sources of the true time, because a player may have changed the device's clock.

#include <atomic>
#include <string>
#include <vector>

#include "engine/Prelude.h"

namespace Corvale::Realtime {

/// The answer when no source could tell the time.
inline constexpr DateTime ValidationFailedDateTime{};

class ITimeValidator {
public:
    virtual ~ITimeValidator() = default;
    /// Whether the last question was answered.
    virtual bool IsValidationAvailable() const = 0;
    /// The trusted time in UTC, or `ValidationFailedDateTime`.
    virtual DateTime ValidDateTimeNow() = 0;
    /// False when the answer may take seconds, so that the question should be asked in a thread.
    virtual bool AnswersAtOnce() const { return true; }
};

/// Trusts the device's clock.
class SimpleTimeValidator final : public ITimeValidator {
public:
    bool IsValidationAvailable() const override { return true; }
    DateTime ValidDateTimeNow() override { return Calendar::UtcNow(); }
};

/// Asks time servers and uses the latest time that they answer.
class NtpTimeValidator final : public ITimeValidator {
public:
    /// Host names, each perhaps with ":port", and how many seconds each has for its answer (0: any time).
    explicit NtpTimeValidator(std::vector<std::string> ntpServers, float patience = 3)
        : ntpServers(std::move(ntpServers)), patience(patience) {}
    /// Uses the servers of `ServiceHosts`, or none in scripted runs and tests without a network.
    NtpTimeValidator();

    bool IsValidationAvailable() const override { return isAvailable; }
    DateTime ValidDateTimeNow() override;
    bool AnswersAtOnce() const override { return ntpServers.empty(); }

    /// The time in a server's reply; `ValidationFailedDateTime` for a reply that is cut short or empty.
    static DateTime TimeOf(const std::string& reply);

private:
    DateTime Ask(const std::string& server) const;
    std::vector<std::string> ntpServers;
    float patience = 3;
    std::atomic<bool> isAvailable{false};  // written in the background
};

}  // namespace Corvale::Realtime
