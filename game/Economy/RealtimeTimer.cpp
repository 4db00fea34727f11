#include "game/Economy/RealtimeTimer.h"

#include <chrono>
#include <system_error>
#include <thread>

#include "game/Common/Utils.h"
#include "game/Economy/TimeManager.h"

namespace Corvale::Realtime {

/// Shared with the thread, which may still run when the timer or the game has ended.
struct RealtimeTimer::Question {
    using Clock = std::chrono::steady_clock;
    DateTime trusted;
    Clock::time_point taken;
    std::atomic<bool> isAnswered{false};

    /// The trusted time as it is now.
    DateTime Now() const {
        if (trusted == ValidationFailedDateTime) return trusted;
        return trusted + TimeSpan::Seconds(std::chrono::duration<double>(Clock::now() - taken).count());
    }
};

RealtimeTimer::RealtimeTimer(Ref<RealtimeService> realtimeService, const std::string& timerKey,
                             std::shared_ptr<ITimeValidator> timeValidator)
    : realtimeService(realtimeService),
      timerKey(timerKey),
      savedStart(timerKey + "_Start"),
      savedFinish(timerKey + "_Finish"),
      timeValidator(timeValidator ? std::move(timeValidator) : std::make_shared<SimpleTimeValidator>()) {}

DateTime RealtimeTimer::DateTimeNow() { return TimeManager::UtcNow(); }

// ---- life ----

void RealtimeTimer::Start(float durationSeconds) {
    if (IsTimerActive()) MyDebug::Log("Trying to Start already active timer with key " + timerKey);
    savedStart.Set(DateTimeOffsetedNow());
    savedFinish.Set(DateTimeOffsetedNow() + TimeSpan::Seconds(durationSeconds));
    Initialize();
}

void RealtimeTimer::Initialize() {
    shouldCheckForStop = true;
    isCompleting = false;
    if (IsTimerActive()) {
        const auto read = [](const Saved<DateTime>& saved) {
            return Saved<DateTime>(saved.Key(), DateTimeNow()).Get();
        };
        startTime = read(savedStart);
        finishTime = read(savedFinish);
    }
    Listen(true);
    Validate();
}

void RealtimeTimer::Deinitialize() {
    Listen(false);
    OnTimeOver.Clear();
}

void RealtimeTimer::Listen(bool isOn) {
    if (!realtimeService) return;
    realtimeService->OnUpdateEvent.RemoveAll(this, &RealtimeTimer::OnFrame);
    realtimeService->OnFocusChangedEvent.RemoveAll(this, &RealtimeTimer::Validate);
    realtimeService->OnPauseChangedEvent.RemoveAll(this, &RealtimeTimer::Validate);
    if (!isOn) return;
    realtimeService->OnUpdateEvent.Add(this, &RealtimeTimer::OnFrame);
    realtimeService->OnFocusChangedEvent.Add(this, &RealtimeTimer::Validate);
    realtimeService->OnPauseChangedEvent.Add(this, &RealtimeTimer::Validate);
}

void RealtimeTimer::Stop() {
    shouldCheckForStop = isCompleting = false;
    savedStart.Delete();
    savedFinish.Delete();
}

void RealtimeTimer::AddTime(float seconds) {
    if (!IsTimerActive()) {
        Log::Error(this, "Add time is impossible! Timer " + timerKey + " is not active!");
        return;
    }
    finishTime = finishTime + TimeSpan::Seconds(seconds);
    savedFinish.Set(finishTime);
    isCompleting = false;  // the added time withdraws an earlier `Complete`
}

void RealtimeTimer::OnFrame() {
    const bool isChecked = TakeAnswer();
    if (hasValidationFailed) {
        hasValidationFailed = false;
        OnValidationViolated(offsetSeconds);
    }
    if (isCompleting && isChecked) {
        isCompleting = false;
        if (isTimeValid) Finish();
    } else if (shouldCheckForStop && !isCompleting && IsTimeOver()) {
        Complete(false);
    }
}

void RealtimeTimer::Complete(bool ignoreTimeValidation) {
    if (!ignoreTimeValidation) {
        if (!timeValidator->AnswersAtOnce()) {
            isCompleting = true;  // if a question is open already, its answer will do
            if (!question) ValidateTimeAsync();
            return;
        }
        if (!Judge(timeValidator->ValidDateTimeNow())) return;
    }
    Finish();
}

void RealtimeTimer::Finish() {
    Stop();
    OnTimeOver();
}

// ---- is the device's clock right? ----

void RealtimeTimer::Validate() { timeValidator->AnswersAtOnce() ? ValidateTime() : ValidateTimeAsync(); }

void RealtimeTimer::ValidateTime() { Judge(timeValidator->ValidDateTimeNow()); }

void RealtimeTimer::ValidateTimeAsync() {
    // Replaces an open question, because the device's clock may have been changed since.
    question = std::make_shared<Question>();
    const auto ask = [asked = question, validator = timeValidator] {
        asked->trusted = validator->ValidDateTimeNow();
        asked->taken = Question::Clock::now();
        asked->isAnswered = true;
        asked->isAnswered.notify_one();
    };
    try {
        std::thread(ask).detach();
    } catch (const std::system_error&) {
        question->isAnswered = true;  // no thread could be started, which counts as no answer
    }
}

bool RealtimeTimer::TakeAnswer() {
    if (!question) return false;
    if (!Time::FollowsMachine()) question->isAnswered.wait(false);
    if (!question->isAnswered) return false;
    const DateTime trusted = question->Now();
    question.reset();
    Judge(trusted);
    return true;
}

bool RealtimeTimer::Judge(DateTime trusted) {
    isValidationFailed = trusted == ValidationFailedDateTime;
    // Without an answer the device's clock is trusted. So is a clock that was set back, because that only makes the
    // wait longer.
    isTimeValid = isValidationFailed || (DateTimeOffsetedNow() - trusted).TotalMinutes() <= 1;
    if (isTimeValid) return true;
    Log::Error(this, "Time Validation violated!");
    offsetSeconds = (DateTimeNow() - trusted).TotalSeconds();
    hasValidationFailed = true;
    return false;
}

}  // namespace Corvale::Realtime
