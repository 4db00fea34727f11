#include "game/Scenes/WindowQueue.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Scenes/SceneManager2.h"

static std::vector<const PlaceInQueue*> queue;
static int openedInARow = 0;
static double rowEnds = 0;  // on the game's clock, which stands still behind windows

void PlaceInQueue::CountOpened() {
    constexpr double LONGEST = 120;  // seconds; also somebody who fulfils no wishes gets everything in the end
    openedInARow = Time::Now() < rowEnds ? openedInARow + 1 : 1;
    rowEnds = Time::Now() + LONGEST;
}
void PlaceInQueue::EndRow() { rowEnds = 0; }

PlaceInQueue::PlaceInQueue(SelfOpening window, Condition isDue) : window(window), isDue(std::move(isDue)) {
    queue.push_back(this);
}
PlaceInQueue::~PlaceInQueue() { std::erase(queue, this); }

bool PlaceInQueue::IsFirst() const {
    const auto isBefore = [this](const PlaceInQueue* other) { return other->window < window && other->isDue(); };
    return isDue() && std::none_of(queue.begin(), queue.end(), isBefore);
}

bool PlaceInQueue::MayOpen() const {
    const auto mayInterrupt = [] {  // `takeItem` is forbidden while the player rides on Clover
        return GameActionsManager::Allowed(&GameActionsManager::showAds) &&
               GameActionsManager::Allowed(&GameActionsManager::takeItem);
    };
    const bool isEnough = openedInARow >= 3 && Time::Now() < rowEnds;
    return IsFirst() && !SceneManager2::IsScreenBusy() && (window < SelfOpening::SomethingToWear || !isEnough) &&
           (window < SelfOpening::ClubInvitation || mayInterrupt());
}

/// Waits for a few calm frames, because what has just ended may bring another window or a race. Windows that can wait
/// do so for a second after a click, too, or they would seem to be what the click was for.
Routine QueueUp(SelfOpening window, PlaceInQueue::Condition isDue) {
    constexpr int CALM = 3;
    constexpr double AFTER_CLICK = 1;
    const PlaceInQueue place(window, std::move(isDue));
    double clickedIn = -AFTER_CLICK;
    for (int frames = 0; frames < CALM;) {
        AWAIT(NextFrame());
        if (Input::Held("Act") || Input::PointerHeld()) clickedIn = Time::RealNow();
        const bool isClicked = window >= SelfOpening::SomethingToWear && Time::RealNow() < clickedIn + AFTER_CLICK;
        frames = place.MayOpen() && !isClicked ? frames + 1 : 0;
    }
    PlaceInQueue::CountOpened();
}
