#pragma once
// Nine emojis in a ring. The player slides a finger over them and lifts it on the one to play. All are locked at first;
// each advert or ticket unlocks a random one.

#include "engine/audio/AudioClip.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"
#include "game/Actions/GameAction.h"
#include "game/Adverts/AdButton.h"
#include "game/Park/Ravidoduz.h"
#include "game/Saving/Saved.h"
#include "game/Views/Menu.h"

/// One wedge of the wheel.
class EmojiWheelSegment final : public Component {
public:
    /// Turns its pictures upright, whatever the angle of the wedge.
    void Init();
    void Lock() { Look(locked, lockedColor, true, false); }
    void UnLock() { Look(unlocked, unlockedColor, false, false); }
    void Select() { Look(choosen, unlockedColor, false, true); }

    // Set in the template.
    Ref<Image> segment, icnEmoji;
    Ref<Entity> icnLock;
    Color locked, unlocked, choosen;          // of the wedge
    Color lockedColor, unlockedColor;         // of the picture
    float chosenSize = 118, usualSize = 100;  // of the picture
    FIELDS(segment, icnEmoji, icnLock, locked, unlocked, choosen, lockedColor, unlockedColor, chosenSize, usualSize)

private:
    void Look(Color wedge, Color picture, bool hasLock, bool isLarge);
};

class EmojiWheelMenu final : public Menu, public IPointerDown, public IDrag, public IPointerUp {
public:
    Event<int> OnPlayEmoji;  // which one was picked

    /// The index of the emoji at that point. `outside` is set to true when the point is not on the wheel.
    int GetInd(Vec2 pos, bool& outside) const;
    /// The same for a direction from the middle, y upwards.
    static int IndexAt(Vec2 direction, int count, float shift, int indexShift);
    void Play(int i);
    void Close();
    /// Unlocks a random locked emoji and lets the arrow turn to it.
    void OpenNewEmoji();
    void Clear() { NumOpened().Set(0); }
    METHODS(OpenNewEmoji, Close, Clear)

    void Initialize() override;
    void Show(Turn turn) override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { PointerMove(event.position); }
    void OnPointerUp(PointerEvent& event) override;

    // Set in the scene.
    int numEmojies = 9;
    float arrowShift = -60, segmentShift = 40, angleShift = 20;  // degrees
    int indexShift = 0;
    Ref<AudioClip> newEmojiSFX, wheelSFX;
    float k = 0.5f;  // how soon the arrow slows down
    std::string placement = "rew_emoji";
    FIELDS(numEmojies, arrowShift, segmentShift, angleShift, indexShift, newEmojiSFX, wheelSFX, k, placement)

private:
    static Saved<int> NumOpened() { return {StringConstants::NUM_OPENED_EMOJIES}; }
    static Saved<int> OpenedAt(int n) { return {StringConstants::OPENED_EMOJI_IND + std::to_string(n), -1}; }
    void ReadOpened();
    void PointerMove(Vec2 pos);
    void EndHighlight();
    void Check();
    Routine OpenNewEmojiRoutine(int ind);
    /// Ends the turning of the arrow: it points at its goal at once.
    void FinishTurning();
    void TurnArrow(float degrees);
    void OpenSegment(int ind);
    static float DeltaTime() { return std::min(Time::RealDelta(), 0.1f); }

    Ref<Element> panel, arrow, radiusPoint;
    Ref<Entity> btnOpen;
    std::vector<Ref<EmojiWheelSegment>> segments;  // by emoji
    std::vector<int> openedEmojies;                // in the order in which they were opened
    bool running = false;                          // while the arrow turns
    int turningTo = -1, wheelSound = -1;
    int prevSelected = -1;
};

/// Opens the wheel for the player and plays what is picked.
class EmojiWheelManager final : public Component {
public:
    void OnPlayEmoji(int i);

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> player;
    std::vector<Ref<AnimationClip>> emojies;  // in the wheel's order
    Ref<GameAction> playEmoji;
    Ref<AudioClip> openSFX;
    FIELDS(player, emojies, playEmoji, openSFX)

private:
    Ref<EmojiWheelMenu> menu;
};
