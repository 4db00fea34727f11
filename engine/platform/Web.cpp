#include "engine/platform/Web.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/core/Clock.h"

namespace engine {

/// Shared by the game's thread, which waits, and the request's own thread, which works.
struct WebCall::Job {
    WebRequest request;
    WebResponse response;  // written by the thread before `answered`
    std::atomic<bool> answered{false};
    std::atomic<bool> cancelled{false};
    std::thread thread;

    static size_t Receive(char* bytes, size_t size, size_t count, void* self) {
        Job& job = *static_cast<Job*>(self);
        if (job.response.body.size() + size * count > job.request.maxBytes) {
            job.response.fault = "answer too long";
            return 0;  // ends the transfer
        }
        job.response.body.append(bytes, size * count);
        return size * count;
    }
    static int AskWhetherToGoOn(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
        return static_cast<Job*>(self)->cancelled;
    }

    void Work() {
        CURL* curl = curl_easy_init();
        if (curl) {
            curl_easy_setopt(curl, CURLOPT_URL, request.address.c_str());
            curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
            curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
            curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
            curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
            curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);  // curl must not use signals in a program with threads
            curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(request.timeoutSeconds * 1000));
            curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Job::Receive);
            curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
            curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &Job::AskWhetherToGoOn);
            curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
            curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
            if (request.method == "HEAD") {
                curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
            } else if (request.method == "POST") {
                curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
                curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.c_str());
            }
            const CURLcode result = curl_easy_perform(curl);
            long status = 0;
            curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
            response.completed = result == CURLE_OK;
            response.status = int(status);
            if (!response.completed && response.fault.empty()) response.fault = curl_easy_strerror(result);
            curl_easy_cleanup(curl);
        }
        answered = true;
        answered.notify_one();
    }
};

/// The requests under way. At the program's end it cancels them and waits for their threads.
struct WebDesk {
    std::vector<std::weak_ptr<WebCall>> waiting;
    std::vector<std::shared_ptr<WebCall::Job>> working;
    std::optional<bool> pretended;
    bool reachable = true;
    std::chrono::steady_clock::time_point asked{};

    WebDesk() { curl_global_init(CURL_GLOBAL_DEFAULT); }
    ~WebDesk() {
        for (const auto& job : working) job->cancelled = true;
        for (const auto& job : working) job->thread.join();
    }
    static WebDesk& Get() {
        static WebDesk desk;
        return desk;
    }
};

static bool HasHost(const std::string& address) {
    const size_t start = address.find("://");
    return start != std::string::npos && address.size() > start + 3 && address[start + 3] != '/';
}

WebCall::~WebCall() {
    if (job) job->cancelled = true;
}

std::shared_ptr<WebCall> Web::Send(WebRequest request) {
    WebDesk& desk = WebDesk::Get();
    auto call = std::make_shared<WebCall>();
    call->job = std::make_shared<WebCall::Job>();
    call->job->request = std::move(request);
    desk.waiting.push_back(call);

    WebCall::Job& job = *call->job;
    if (desk.pretended == false) {
        job.response.fault = "offline";
        job.answered = true;
    } else if (!HasHost(job.request.address)) {
        job.response.fault = "no host given";
        job.answered = true;
    } else {
        desk.working.push_back(call->job);
        job.thread = std::thread(&WebCall::Job::Work, &job);
    }
    return call;
}

void Web::DeliverAnswers() {
    WebDesk& desk = WebDesk::Get();
    if (!Time::FollowsMachine())
        for (const std::shared_ptr<WebCall::Job>& job : desk.working) job->answered.wait(false);
    std::erase_if(desk.waiting, [](const std::weak_ptr<WebCall>& waiting) {
        const std::shared_ptr<WebCall> call = waiting.lock();
        if (!call) return true;
        if (!call->job->answered) return false;
        call->response = call->job->response;
        call->done = true;
        return true;
    });
    std::erase_if(desk.working, [](const std::shared_ptr<WebCall::Job>& job) {
        if (!job->answered) return false;
        job->thread.join();
        return true;
    });
}

bool Web::IsReachable() {
    WebDesk& desk = WebDesk::Get();
    if (desk.pretended) return *desk.pretended;
    const auto now = std::chrono::steady_clock::now();
    if (now - desk.asked < std::chrono::seconds(1)) return desk.reachable;

    desk.asked = now;
    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0)
        return desk.reachable = true;  // not known: assume that there is a connection, and let the requests find out
    desk.reachable = false;
    for (const ifaddrs* one = interfaces; one; one = one->ifa_next) {
        const bool carriesAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        const unsigned needed = IFF_UP | IFF_RUNNING;
        if (carriesAddress && (one->ifa_flags & needed) == needed && !(one->ifa_flags & IFF_LOOPBACK))
            desk.reachable = true;
    }
    freeifaddrs(interfaces);
    return desk.reachable;
}

void Web::PretendReachable(std::optional<bool> reachable) { WebDesk::Get().pretended = reachable; }
bool Web::IsPretended() { return WebDesk::Get().pretended.has_value(); }

std::optional<std::string> ExchangeDatagram(const std::string& host, int port, const std::string& bytes,
                                            float timeoutSeconds) {
    if (host.empty()) return std::nullopt;
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_DGRAM;
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0) return std::nullopt;

    std::optional<std::string> answer;
    const int socketId = socket(found->ai_family, found->ai_socktype, found->ai_protocol);
    if (socketId >= 0) {
        const timeval patience{time_t(timeoutSeconds),
                               suseconds_t((timeoutSeconds - float(time_t(timeoutSeconds))) * 1e6f)};
        setsockopt(socketId, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        // A connected socket receives only datagrams from this host, so no other is taken for the answer.
        if (connect(socketId, found->ai_addr, found->ai_addrlen) == 0 &&
            send(socketId, bytes.data(), bytes.size(), 0) == ssize_t(bytes.size())) {
            char received[2048];
            const ssize_t size = recv(socketId, received, sizeof received, 0);
            if (size >= 0) answer = std::string(received, size_t(size));
        }
        close(socketId);
    }
    freeaddrinfo(found);
    return answer;
}

}  // namespace engine
