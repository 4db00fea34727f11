#include "game/Catnap/CatnapTimer.h"

#include <algorithm>

#include "game/Common/StringConstants.h"
#include "game/Economy/TimeManager.h"

REGISTER(CatnapTimer)

static Saved<std::string> StartTime() { return {StringConstants::TimerStartTimeKey}; }

std::optional<float> CatnapTimer::SecondsSinceStart() {
    const std::string saved = StartTime().Get();
    if (saved.empty()) return std::nullopt;
    if (const std::optional<DateTime> start = DateTime::Parse(saved))
        return float(std::max((TimeManager::UtcNow() - *start).TotalSeconds(), 0.0));
    Log::Warning(Format("Failed to parse key - '{0}' from SaveHolder.SaveService", StringConstants::TimerStartTimeKey));
    return std::nullopt;
}

bool CatnapTimer::ShouldResumeTimer() {
    elapsedTime = SecondsSinceStart();
    if (elapsedTime && *elapsedTime >= float(_duration - 1)) elapsedTime.reset();
    return elapsedTime.has_value();
}

void CatnapTimer::SaveStartTime() { StartTime().Set(TimeManager::UtcNow().Text() + "Z"); }

void CatnapTimer::CleanSave() {
    StartTime().Delete();
    Saved<std::string>(StringConstants::TimerAdWatchedTimeKey).Delete();
}

void CatnapTimer::StartTimer() {
    if (_billboard) _billboard->Show();
    if (!elapsedTime) SaveStartTime();
    time = elapsedTime.value_or(0);
    elapsedTime.reset();
    shownSecond = -1;
    isCounting = true;
    SetTimeText(int(time));
}

std::string CatnapTimer::TextOf(int seconds) {
    return std::to_string(seconds / 60) + ":" + (seconds % 60 < 10 ? "0" : "") + std::to_string(seconds % 60);
}

void CatnapTimer::SetTimeText(int second) {
    if (second == shownSecond) return;
    shownSecond = second;
    if (_billboard) _billboard->timeText->text = TextOf(std::max(_duration - second, 0));
}

void CatnapTimer::OnFrame() {
    if (!isCounting) return;
    if (time >= float(_duration)) return TimeEnd();
    time += Time::RealDelta();
    SetTimeText(int(time));
}

void CatnapTimer::TimeEnd() {
    isCounting = false;
    if (_billboard) _billboard->Hide();
    TimeEnded();
}
