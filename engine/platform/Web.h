#pragma once
// Requests to the outside world. They run on threads of their own; answers arrive at a frame's start.

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace engine {

struct WebRequest {
    std::string address;         // http or https; without a host nothing is sent
    std::string method = "GET";  // or "HEAD", "POST"
    std::string body;            // of a POST
    float timeoutSeconds = 10;
    size_t maxBytes = 1 << 20;  // a longer answer is a failed one
};

struct WebResponse {
    bool completed = false;  // an answer came, whatever its status
    int status = 0;
    std::string body;
    std::string fault;  // why it did not complete

    bool Succeeded() const { return completed && status >= 200 && status < 300; }
};

/// One request under way. Keep it, and ask each frame; letting go of it cancels it.
class WebCall {
public:
    bool IsDone() const { return done; }
    const WebResponse& Response() const { return response; }

    struct Job;  // what the thread works on
    ~WebCall();

private:
    friend struct Web;
    bool done = false;
    WebResponse response;
    std::shared_ptr<Job> job;
};

struct Web {
    static std::shared_ptr<WebCall> Send(WebRequest request);

    /// Hands over what has been answered; the frame loop calls it first thing in a frame.
    static void DeliverAnswers();

    /// Whether the machine has any connection at all, as far as it knows itself.
    static bool IsReachable();
    /// Lets scripts and tests decide instead of the machine; nullopt ends that.
    static void PretendReachable(std::optional<bool> reachable);
    /// Whether scripts or tests decide now. The game should then send no requests of its own.
    static bool IsPretended();
};

/// Sends one datagram and waits for one back, at most that long, on the calling thread. None without
/// a host or an answer.
std::optional<std::string> ExchangeDatagram(const std::string& host, int port, const std::string& bytes,
                                            float timeoutSeconds);

}  // namespace engine
