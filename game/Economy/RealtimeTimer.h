#pragma once
#include <memory>

#include "game/Economy/RealtimeService.h"
#include "game/Economy/TimeValidators.h"
#include "game/Saving/Saved.h"

namespace Corvale::Realtime {

/// A countdown on the wall clock: it goes on while the game is closed,
/// and a device clock that was turned forward does not end it early.
///
///     const auto trusted = std::make_shared<NtpTimeValidator>();
///     timer = std::make_unique<RealtimeTimer>(RealtimeService::Instance(), "NoAds", trusted);
///     timer->OnTimeOver.Add(this, &NoAdsPeriod::End);
///     timer->IsTimerActive() ? timer->Initialize() : timer->Start(3600);
///
/// One object serves one period.
class RealtimeTimer final : public Object {
public:
    /// `timerKey` is where the saved game keeps it. Without a validator the device is believed.
    RealtimeTimer(Ref<RealtimeService> realtimeService, const std::string& timerKey,
                  std::shared_ptr<ITimeValidator> timeValidator = nullptr);

    void Start(float durationSeconds);
    /// Goes on with what an earlier run began. Without that it is over at once.
    void Initialize();
    /// Ends it without a word.
    void Stop();
    /// Ends it now, unless the device's clock is found to be wrong.
    void Complete(bool ignoreTimeValidation);
    /// Only while it runs.
    void AddTime(float seconds);
    /// Follows the frames no longer and forgets those who listened for its end.
    void Deinitialize();

    /// Compares the clock with the trusted time, at once or with an answer that counts from a later frame on.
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
    /// Corrected by what the last comparison found.
    DateTime DateTimeOffsetedNow() const { return DateTimeNow() - TimeSpan::Seconds(offsetSeconds); }
    // Of the last comparison.
    bool IsTimeValid() const { return isTimeValid; }
    bool IsTimeValidationFailed() const { return isValidationFailed; }
    bool IsTimeValidationAvailable() const { return timeValidator->IsValidationAvailable(); }

    Event<> OnTimeOver;
    /// The device's clock runs ahead by so many seconds.
    Event<double> OnValidationViolated;

private:
    struct Question;  // what a thread finds out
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
    std::shared_ptr<Question> question;  // on its way
    DateTime startTime, finishTime;
    double offsetSeconds = 0;
    bool shouldCheckForStop = false, hasValidationFailed = false;
    bool isCompleting = false;  // ends with the next good answer
    bool isTimeValid = true, isValidationFailed = false;
};

}  // namespace Corvale::Realtime
