#pragma once
#include <functional>
#include <utility>
#include <vector>

namespace engine {

/// Answers of an outside service, each of which is given after a delay.
class LateAnswers {
public:
    void Add(float seconds, std::function<void()> give) { underWay.push_back({seconds, std::move(give)}); }
    /// Calls the answers that are due. When one of them asks the next question, that is answered in the next frame at
    /// the earliest.
    void Advance(float seconds) {
        std::vector<std::function<void()>> due;
        std::erase_if(underWay, [&](Answer& answer) {
            answer.secondsLeft -= seconds;
            if (answer.secondsLeft <= 0) due.push_back(std::move(answer.give));
            return answer.secondsLeft <= 0;
        });
        for (const auto& give : due) give();
    }

private:
    struct Answer {
        float secondsLeft;
        std::function<void()> give;
    };
    std::vector<Answer> underWay;
};

}  // namespace engine
