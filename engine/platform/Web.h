#pragma once
// Requests to servers. Each runs on a thread of its own; its answer arrives at the start of a frame.

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace engine {

struct WebRequest {
    std::string address;         // http or https; without a host nothing is sent
    std::string method = "GET";  // or "HEAD", "POST"
    std::string body;            // only for POST
    float timeoutSeconds = 10;   // 0: waits as long as it takes
    size_t maxBytes = 1 << 20;   // a longer answer counts as a failure
};

struct WebResponse {
    bool completed = false;  // the server has answered, with whatever status
    int status = 0;
    std::string body;
    std::string fault;  // why there was no answer

    bool Succeeded() const { return completed && status >= 200 && status < 300; }
};

/// A running request. Keep this object and look each frame whether the answer has come. Destroying it cancels the
/// request.
class WebCall {
public:
    bool IsDone() const { return done; }
    const WebResponse& Response() const { return response; }

    struct Job;  // the data that the request's thread uses
    ~WebCall();

private:
    friend struct Web;
    bool done = false;
    WebResponse response;
    std::shared_ptr<Job> job;
};

struct Web {
    static std::shared_ptr<WebCall> Send(WebRequest request);

    /// Delivers the answers that have arrived. The frame loop calls it at the start of a frame.
    static void DeliverAnswers();

    /// Whether the machine has any connection at all, as far as it knows itself.
    static bool IsReachable();
    /// Lets scripts and tests set the result of IsReachable(); nullopt goes back to the real one.
    static void PretendReachable(std::optional<bool> reachable);
    /// True while scripts or tests set it. The game should then send no requests of its own.
    static bool IsPretended();
};

/// Sends one datagram and waits for the answer, on the calling thread. Nothing when there is no such host, or no answer
/// in the given time (0: any time).
std::optional<std::string> ExchangeDatagram(const std::string& host, int port, const std::string& bytes,
                                            float timeoutSeconds);

}  // namespace engine
