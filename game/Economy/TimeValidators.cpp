#include "game/Economy/TimeValidators.h"

#include "engine/platform/Web.h"
#include "services/common/Network.h"

namespace Corvale::Realtime {

NtpTimeValidator::NtpTimeValidator() {
    if (!Web::IsPretended()) ntpServers = Assets::Settings<Corvale::Master::ServiceHosts>()->timeServers;
}

DateTime NtpTimeValidator::ValidDateTimeNow() {
    DateTime latest = ValidationFailedDateTime;
    for (const std::string& server : ntpServers) {
        const DateTime answer = Ask(server);
        isAvailable = answer != ValidationFailedDateTime;
        latest = std::max(latest, answer);
    }
    return latest;
}

DateTime NtpTimeValidator::Ask(const std::string& server) const {
    constexpr int usualPort = 123;
    const size_t colon = server.find(':');
    const int port = colon == std::string::npos ? usualPort : int(ParseNumber(server.substr(colon + 1)));

    std::string request(48, '\0');
    request[0] = 0x1B;  // version 3, from a client
    const std::optional<std::string> reply = ExchangeDatagram(server.substr(0, colon), port, request, patience);
    return reply ? TimeOf(*reply) : ValidationFailedDateTime;
}

DateTime NtpTimeValidator::TimeOf(const std::string& reply) {
    if (reply.size() < 48) return ValidationFailedDateTime;
    const auto number = [&](size_t offset) {
        uint64_t value = 0;
        for (size_t i = offset; i < offset + 4; ++i) value = value << 8 | uint8_t(reply[i]);
        return value;
    };
    uint64_t seconds = number(40);
    const uint64_t fraction = number(44);
    if (seconds == 0 && fraction == 0) return ValidationFailedDateTime;
    constexpr uint64_t half = uint64_t(1) << 31;
    if (seconds < half) seconds += 2 * half;  // the count began anew in 2036
    const uint64_t milliseconds = seconds * 1000 + (fraction * 1000 >> 32);
    return DateTime::Of(1900, 1, 1) + TimeSpan{int64_t(milliseconds) * (TimeSpan::PER_SECOND / 1000)};
}

}  // namespace Corvale::Realtime
