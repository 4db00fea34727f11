#pragma once
#include <memory>

#include "game/Economy/RealtimeService.h"
#include "game/Economy/TimeValidators.h"
#include "game/Saving/Saved.h"

namespace Corvale::Realtime {

/// A countdown on the wall clock. It goes on while the game is closed, and setting the device's clock forward does not
/// end it early.
///
///     const auto trusted = std::make_shared<NtpTimeValidator>();
///     timer = std::make_unique<RealtimeTimer>(RealtimeService::Instance(), "NoAds", trusted);
///     timer->OnTimeOver.Add(this, &NoAdsPeriod::End);
///     timer->IsTimerActive() ? timer->Initialize() : timer->Start(3600);
///
/// One object serves one period.
class RealtimeTimer final : public Object {
public:
    /// `timerKey` is its key in the saved game. Without a validator the device's clock is trusted.
    RealtimeTimer(Ref<RealtimeService> realtimeService, const std::string& timerKey,
                  std::shared_ptr<ITimeValidator> timeValidator = nullptr);

    void Start(float durationSeconds);
    /// Continues a countdown from before a restart of the game. If there is none, the timer is over at once.
    void Initialize();
    /// Ends the countdown without raising `OnTimeOver`.
    void Stop();
    /// Ends the countdown now, unless the device's clock turns out to be wrong.
    void Complete(bool ignoreTimeValidation);
    /// Does nothing unless the timer is running.
    void AddTime(float seconds);
    /// Stops following the frames and removes all listeners of `OnTimeOver`.
    void Deinitialize();

    /// Compare the device's clock with the trusted time. The second asks in the background, and its answer takes effect
    /// in a later frame.
    void ValidateTime();
    void ValidateTimeAsync();

    TimeSpan TimeLeft() const { return IsTimerActive() ? finishTime - DateTimeOffsetedNow() : TimeSpan{}; }
    bool IsTimeOver() const { return TimeLeft().ticks <= 0; }
    bool IsTimerActive() const { return savedStart.Exists() && savedFinish.Exists(); }
    DateTime StartTime() const { return startTime; }
    DateTime FinishTime() const { return finishTime; }
    const std::string& StartTimeKey() const { return savedStart.Key(); }
    const std::string& FinishTimeKey() const { return savedFinish.Key(); }
    static DateTime DateTimeNow();
    /// The present time, corrected by the error that the last comparison found.
    DateTime DateTimeOffsetedNow() const { return DateTimeNow() - TimeSpan::Seconds(offsetSeconds); }
    // Results of the last comparison.
    bool IsTimeValid() const { return isTimeValid; }
    bool IsTimeValidationFailed() const { return isValidationFailed; }
    bool IsTimeValidationAvailable() const { return timeValidator->IsValidationAvailable(); }

    Event<> OnTimeOver;
    /// Raised when the device's clock is ahead, with the number of seconds.
    Event<double> OnValidationViolated;

private:
    struct Question;  // a question about the time, which a thread answers
    void Listen(bool isOn);
    void Validate();
    void OnFrame();
    bool TakeAnswer();
    bool Judge(DateTime trusted);
    void Finish();

    Ref<RealtimeService> realtimeService;
    std::string timerKey;
    Saved<DateTime> savedStart, savedFinish;
    std::shared_ptr<ITimeValidator> timeValidator;
    std::shared_ptr<Question> question;  // null when no question is open
    DateTime startTime, finishTime;
    double offsetSeconds = 0;
    bool shouldCheckForStop = false, hasValidationFailed = false;
    bool isCompleting = false;  // the timer ends as soon as an answer confirms the time
    bool isTimeValid = true, isValidationFailed = false;
};

}  // namespace Corvale::Realtime
