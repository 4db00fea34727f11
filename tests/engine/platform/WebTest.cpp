/*
 * Sends requests to a tiny server on this machine and checks which answers count as good. The
 * server accepts one connection on a thread of its own, writes a fixed text and closes. The test's
 * thread sends the request and gets the answer only when it calls Web::DeliverAnswers.
 */
#include "engine/platform/Web.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

using namespace engine;

/// Answers one request on this machine with the given text.
struct OneAnswerServer {
    int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::thread thread;

    explicit OneAnswerServer(std::string answer) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        // Binding to port 0 lets the system pick a free port, and getsockname tells which one it
        // was.
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        // Listening starts before the constructor returns, so a request may come before the thread
        // has reached accept: it waits in the queue.
        listen(listener, 1);
        thread = std::thread([this, answer] {
            const int visitor = accept(listener, nullptr, nullptr);
            char request[2048];
            if (read(visitor, request, sizeof request) > 0 && write(visitor, answer.data(), answer.size()) < 0)
                perror("write");
            close(visitor);
        });
    }
    ~OneAnswerServer() {
        // The thread ends only after a visitor has come, so a test that makes a server must also
        // send it a request, or it waits here forever.
        thread.join();
        close(listener);
    }
};

static WebResponse AnswerTo(WebRequest request) {
    request.timeoutSeconds = 0;
    const std::shared_ptr<WebCall> call = Web::Send(std::move(request));
    EXPECT_FALSE(call->IsDone()) << "answers come at a frame's start only";
    Web::DeliverAnswers();
    EXPECT_TRUE(call->IsDone());
    return call->Response();
}

TEST(Web, ReadsAnAnswerOfThisMachine) {
    const OneAnswerServer server("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nmeow");
    const WebResponse response = AnswerTo({"http://127.0.0.1:" + std::to_string(server.port) + "/"});
    EXPECT_TRUE(response.Succeeded()) << response.fault;
    EXPECT_EQ(response.body, "meow");
}

TEST(Web, WhatIsNoGoodAnswerFails) {
    {
        const OneAnswerServer server("HTTP/1.1 404 Gone\r\nContent-Length: 0\r\n\r\n");
        const WebResponse response = AnswerTo({"http://127.0.0.1:" + std::to_string(server.port) + "/"});
        // An answer with a bad status is still a completed one. The answer that is too long,
        // further down, is not even completed, although its status is 200.
        EXPECT_TRUE(response.completed);
        EXPECT_EQ(response.status, 404);
        EXPECT_FALSE(response.Succeeded());
    }
    {
        const OneAnswerServer server("HTTP/1.1 200 OK\r\nContent-Length: 5000\r\n\r\n" + std::string(5000, 'x'));
        WebRequest request{"http://127.0.0.1:" + std::to_string(server.port) + "/"};
        request.maxBytes = 100;
        EXPECT_FALSE(AnswerTo(request).completed) << "longer than allowed";
    }
    EXPECT_FALSE(AnswerTo({"https:///generate_204"}).completed) << "without a host nothing is sent";
    EXPECT_FALSE(AnswerTo({"file:///etc/hostname"}).completed);
}
