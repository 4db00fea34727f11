#pragma once
#include <functional>

#include "engine/Prelude.h"

/// The windows that wait until they may open by themselves. When several are due, they come in this order, each as soon
/// as the player has closed the one before it. After three in a row, those that can wait do so until a pet's wish has
/// ended, or until the player has had two minutes without any. A few windows that open by themselves do not wait here,
/// such as that of the pet tablet when the house is entered (PetTab) and that at the end of the hearts road
/// (FinishMark).
enum class SelfOpening {
    NewFriend,
    ParkLevel,
    NewLevel,  // opened by the hearts road itself, which only keeps the later ones waiting here
    NewRoom,
    EndlessRoad,
    FullHouse,
    CloverLeaves,
    PetsJoy,  // no window: keeps the later ones from covering a pet that has just been made happy
    // All below can wait.
    SomethingToWear,
    ClubTickets,
    GiftOfTheDay,
    // All below also wait until a new player's first wishes, a race or a ride are over.
    ClubInvitation,
    Offer,
    Rating
};

/// The place of such a window in the queue, kept until this object is destroyed.
class PlaceInQueue {
public:
    using Condition = std::function<bool()>;
    /// While `isDue` answers false, the window stays closed and keeps no other waiting.
    explicit PlaceInQueue(
        SelfOpening window, Condition isDue = [] { return true; });
    ~PlaceInQueue();
    PlaceInQueue(const PlaceInQueue&) = delete;

    /// Whether the window is due, and none that comes before it.
    bool IsFirst() const;
    /// Whether it may open in this moment: it is the first, the screen is free, and the player is not busy.
    bool MayOpen() const;

    /// To be called for windows that open by themselves without `QueueUp`: they belong to the row, too.
    static void CountOpened();
    /// To be called when the player has had time to play.
    static void EndRow();

private:
    SelfOpening window;
    Condition isDue;
};

/// Waits until the window may open. The caller opens it at once:
///     AWAIT(QueueUp(SelfOpening::NewRoom));
Routine QueueUp(
    SelfOpening window, PlaceInQueue::Condition isDue = [] { return true; });
