#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "game/Economy/RealtimeTimer.h"
#include "tests/game/GameWorld.h"

using namespace Corvale::Realtime;

namespace {

/// Knows the true time, even if the device's clock is changed.
struct TrustedClock final : ITimeValidator {
    DateTime start = Calendar::UtcNow();
    double* passed;
    explicit TrustedClock(double* passed) : passed(passed) {}
    bool IsValidationAvailable() const override { return true; }
    DateTime ValidDateTimeNow() override { return start + TimeSpan::Seconds(*passed); }
};

struct Countdown : testing::Test {
    GameWorld world;
    Ref<RealtimeService> service = Module::General::SelfInstancingService::CreateSelfInstance<RealtimeService>();
    int timesOver = 0;
    double ahead = 0;

    void Listen(RealtimeTimer& timer) {
        timer.OnTimeOver.Add({&timer, [this] { ++timesOver; }});
        timer.OnValidationViolated.Add({&timer, [this](double seconds) { ahead = seconds; }});
    }
};

/// Is asked in the background: its answer comes in the frame after the question.
struct SlowClock final : ITimeValidator {
    bool IsValidationAvailable() const override { return true; }
    bool AnswersAtOnce() const override { return false; }
    DateTime ValidDateTimeNow() override { return ValidationFailedDateTime; }
};

/// Answers one question on this machine with the given bytes.
struct TimeServer {
    int socketId = socket(AF_INET, SOCK_DGRAM, 0);
    std::string name;
    std::thread thread;

    explicit TimeServer(std::string reply) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(socketId, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(socketId, reinterpret_cast<sockaddr*>(&address), &size);
        name = "127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread = std::thread([this, reply] {
            char request[64];
            sockaddr_in asker{};
            socklen_t length = sizeof asker;
            const ssize_t received =
                recvfrom(socketId, request, sizeof request, 0, reinterpret_cast<sockaddr*>(&asker), &length);
            if (received == 48 && request[0] == 0x1B)
                sendto(socketId, reply.data(), reply.size(), 0, reinterpret_cast<sockaddr*>(&asker), length);
        });
    }
    ~TimeServer() {
        thread.join();
        close(socketId);
    }
};

std::string Reply(std::initializer_list<int> transmitTime) {
    std::string reply(40, '\0');
    for (int byte : transmitTime) reply += char(byte);
    return reply;
}

}  // namespace

TEST_F(Countdown, GoesOnWhileTheGameIsClosedAndEndsOnce) {
    {
        RealtimeTimer timer(service, "test", nullptr);
        timer.Start(60);
        timer.AddTime(30);
    }
    Calendar::Shift(TimeSpan::Seconds(80));
    RealtimeTimer timer(service, "test", nullptr);
    Listen(timer);
    ASSERT_TRUE(timer.IsTimerActive());
    timer.Initialize();
    world.Run(9);
    EXPECT_EQ(timesOver, 0);
    EXPECT_NEAR(timer.TimeLeft().TotalSeconds(), 1, 0.1);
    world.Run(3);
    EXPECT_EQ(timesOver, 1);
    EXPECT_FALSE(timer.IsTimerActive());
}

TEST_F(Countdown, AClockTurnedForwardDoesNotEndIt) {
    double passed = 0;
    RealtimeTimer timer(service, "test", std::make_shared<TrustedClock>(&passed));
    Listen(timer);
    timer.Start(600);
    Calendar::Shift(TimeSpan::Seconds(30));  // clocks differ a little
    timer.ValidateTime();
    world.Frames(2);
    EXPECT_EQ(ahead, 0);

    Calendar::Shift(TimeSpan::Hours(1));
    world.Frames(3);
    EXPECT_EQ(timesOver, 0);
    EXPECT_NEAR(ahead, 3630, 1);
    EXPECT_NEAR(timer.TimeLeft().TotalSeconds(), 600, 1);
    Calendar::Shift(TimeSpan::Seconds(590));
    passed = 590;
    world.Frames(1);
    EXPECT_EQ(timesOver, 0);
    Calendar::Shift(TimeSpan::Seconds(11));
    passed = 601;
    world.Frames(2);
    EXPECT_EQ(timesOver, 1);
}

TEST_F(Countdown, DamagedTimesEndItAndRestartingListensOnce) {
    SaveHolder::SaveService()->SetString("test_Start", "yesterday");
    SaveHolder::SaveService()->SetString("test_Finish", "?");
    RealtimeTimer timer(service, "test", nullptr);
    Listen(timer);
    timer.Initialize();
    world.Frames(2);
    EXPECT_EQ(timesOver, 1);
    timer.Start(5);
    timer.Start(5);
    timer.Deinitialize();
    Listen(timer);
    world.Run(7);
    EXPECT_EQ(timesOver, 1) << "it follows no frames any more";
}

TEST_F(Countdown, ATimeServerIsWaitedForInTheBackground) {
    const TimeServer server(Reply({0xEE, 0, 0, 0, 0x80, 0, 0, 0}));  // some day in 2026, long before this device's date
    Calendar::Set(DateTime::Of(2030, 1, 1));
    RealtimeTimer timer(service, "test", std::make_shared<NtpTimeValidator>(std::vector<std::string>{server.name}, 0));
    Listen(timer);
    timer.Start(0.01f);
    world.Frames(1);
    EXPECT_GT(ahead, 3e7);
    EXPECT_EQ(timesOver, 0);
}

TEST_F(Countdown, TimeAddedWhileAServerIsAskedIsNotLost) {
    RealtimeTimer timer(service, "test", std::make_shared<SlowClock>());
    Listen(timer);
    timer.Start(1);
    ASSERT_TRUE(world.RunUntil(2, [&] { return timer.IsTimeOver(); }));
    ASSERT_EQ(timesOver, 0) << "it waits for the answer";
    timer.AddTime(60);
    world.Frames(3);
    EXPECT_EQ(timesOver, 0);
    world.Run(61);
    EXPECT_EQ(timesOver, 1);
}

TEST(TimeServers, OneAnswerIsEnoughAndTheLastServerSaysWhetherTheyCanBeReached) {
    const TimeServer server(Reply({0xEE, 0, 0, 0, 0, 0, 0, 1}));
    NtpTimeValidator servers({server.name, "127.0.0.1:9"}, 0);  // nobody listens there
    EXPECT_EQ(servers.ValidDateTimeNow().Year(), 2026);
    EXPECT_FALSE(servers.IsValidationAvailable());
}

TEST(TimeServerReply, OnlyACompleteOneTellsTheTime) {
    struct Row {
        const char* name;
        std::string reply;
        DateTime time;
    };
    const Row rows[] = {
        {"nothing", "", ValidationFailedDateTime},
        {"cut short", Reply({0xEE, 0, 0, 0, 0, 0, 0}), ValidationFailedDateTime},
        {"a server that does not know", Reply({0, 0, 0, 0, 0, 0, 0, 0}), ValidationFailedDateTime},
        {"half a second", Reply({0x83, 0xAA, 0x7E, 0x80, 0x80, 0, 0, 0}), DateTime::Of(1970, 1, 1, 0, 0, 0.5)},
        {"after the count began anew", Reply({0, 0, 0, 1, 0, 0, 0, 0}), DateTime::Of(2036, 2, 7, 6, 28, 17)},
    };
    for (const Row& row : rows) EXPECT_EQ(NtpTimeValidator::TimeOf(row.reply).Text(), row.time.Text()) << row.name;
}
