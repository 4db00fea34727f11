/*
 * Runs the emoji wheel: it turns finger positions into wedge indices, plays the unlocked emoji on
 * which the finger is lifted, and unlocks new ones at random. Unlocking saves the result first and
 * then lets the arrow turn to it, so the turning is mere show and can be cut short at any time.
 * While it lasts, `running` blocks the finger and hides the open button. EmojiWheelManager opens
 * the menu and maps the picked index to an animation for the player.
 */
#include "game/Park/EmojiWheelMenu.h"

#include <algorithm>
#include <cmath>

#include "engine/input/Input.h"
#include "game/Common/Utils.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/UIManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(EmojiWheelSegment)
REGISTER(EmojiWheelMenu, Menu)
REGISTER(EmojiWheelManager)

// ---- one wedge ----

void EmojiWheelSegment::Init() {
    if (icnEmoji) icnEmoji->GetEntity().SetRotation(NO_TURN);
    if (icnLock) icnLock->SetRotation(NO_TURN);
}

void EmojiWheelSegment::Look(Color wedge, Color picture, bool hasLock, bool isLarge) {
    if (segment) segment->color = wedge;
    if (icnLock) icnLock->SetActive(hasLock);
    if (!icnEmoji) return;
    icnEmoji->color = picture;
    if (const Ref<Element> element = icnEmoji->Get<Element>()) element->size = Vec2(isLarge ? chosenSize : usualSize);
}

// ---- the wheel ----

void EmojiWheelMenu::Initialize() {
    Menu::Initialize();
    OnClick("Close", &EmojiWheelMenu::Close);
    panel = Part<Element>("panel");
    arrow = Part<Element>("arrow");
    radiusPoint = Part<Element>("radiusPoint");
    btnOpen = GetEntity().FindDeep("btnOpen");
    segments = GetAllInChildren<EmojiWheelSegment>(true);
    if (const Ref<AdButton> adButton = AdButton::On(*this, "adButton", placement)) {
        adButton->keepsText = true;
        adButton->OnClick().Add(this, &EmojiWheelMenu::OpenNewEmoji);
    }
    // Has to come before the loop, which locks or unlocks each wedge by this list.
    ReadOpened();
    for (int i = 0; i < int(segments.size()); ++i) {
        // With nine emojis and a shift of 40, wedges 0, 1 and 2 stand at 40, 0 and -40 degrees.
        // Init comes after the turn, because it sets the pictures upright again.
        segments[size_t(i)]->GetEntity().SetLocalEuler({0, 0, segmentShift - 360.0f * float(i) / float(numEmojies)});
        segments[size_t(i)]->Init();
        Contains(openedEmojies, i) ? segments[size_t(i)]->UnLock() : segments[size_t(i)]->Lock();
    }
    TurnArrow(arrowShift);
    Check();
}

void EmojiWheelMenu::ReadOpened() {
    openedEmojies.clear();
    // The count decides which entries are valid. A count of 0 is accepted, so Clear need not
    // delete the old entries.
    int count = NumOpened().Get();
    if (count < 0 || count > numEmojies)  // the saved count is damaged: count the entries
        for (count = 0; count < numEmojies && OpenedAt(count).Exists();) ++count;
    for (int n = 0; n < count; ++n) openedEmojies.push_back(OpenedAt(n).Get());
}

void EmojiWheelMenu::Show(Turn turn) {
    Menu::Show(turn);
    Check();
}

void EmojiWheelMenu::Check() {
    if (btnOpen) btnOpen->SetActive(!running && int(openedEmojies.size()) < numEmojies);
}

// ---- the finger ----

int EmojiWheelMenu::IndexAt(Vec2 direction, int count, float shift, int indexShift) {
    float angle = glm::degrees(std::atan2(direction.y, direction.x));
    if (angle < 0) angle += 360;
    // Indices grow clockwise. With 9 emojis, a total shift of 60 and no index shift, straight up
    // is 90 degrees: (2 - 150 / 360) * 9 = 14.25, so 14 % 9 = 5. The 2 adds a spare turn that
    // keeps the value positive; with a 1, an angle of 350 would give -1.25 and a negative index.
    return int((2 - (angle + shift) / 360) * float(count) + float(indexShift)) % count;
}

int EmojiWheelMenu::GetInd(Vec2 pos, bool& outside) const {
    const Vec2 from = panel->FromScreen(pos) - panel->Size() / 2.0f;
    const Vec3 rim = radiusPoint->GetEntity().LocalPosition();
    // The distance of radiusPoint from its parent's origin is the radius of the wheel. An index is
    // returned even for a point outside, so callers must look at the flag.
    outside = glm::length(from) > glm::length(Vec2(rim.x, rim.y));
    return IndexAt(Normalized(from), numEmojies, angleShift + segmentShift, indexShift);
}

void EmojiWheelMenu::EndHighlight() {
    // UnLock is the right look to return to, since PointerMove highlights opened emojis only.
    if (prevSelected >= 0) segments[size_t(prevSelected)]->UnLock();
    prevSelected = -1;
}

void EmojiWheelMenu::OnPointerDown(PointerEvent& event) {
    if (running) return;
    bool outside = false;
    GetInd(event.position, outside);
    if (!outside) return PointerMove(event.position);
    Close();
    SoundManager::Instance()->PlayUiSound(AudioClipID::window_closed);
}

void EmojiWheelMenu::PointerMove(Vec2 pos) {
    if (running) return;
    bool outside = false;
    const int index = GetInd(pos, outside);
    // The old highlight ends before the tests, so a finger on a locked wedge or off the wheel
    // leaves none highlighted.
    EndHighlight();
    if (outside || !Contains(openedEmojies, index) || index >= int(segments.size())) return;
    segments[size_t(index)]->Select();
    prevSelected = index;
}

void EmojiWheelMenu::OnPointerUp(PointerEvent& event) {
    if (running || !GetEntity().Active()) return;
    bool outside = false;
    const int index = GetInd(event.position, outside);
    // Lifting the finger on a locked wedge does nothing, and the wheel stays open.
    if (!outside && Contains(openedEmojies, index)) Play(index);
}

void EmojiWheelMenu::Play(int i) {
    OnPlayEmoji(i);
    Close();
}

void EmojiWheelMenu::Close() {
    EndHighlight();
    GoBack();
}

// ---- a new one ----

void EmojiWheelMenu::OpenNewEmoji() {
    if (running) FinishTurning();  // the player has paid for another one already
    if (int(openedEmojies.size()) >= numEmojies) return;
    std::vector<int> candidates;
    for (int i = 0; i < numEmojies; ++i)
        if (!Contains(openedEmojies, i)) candidates.push_back(i);
    // There is at least one candidate, because fewer than numEmojies are opened.
    Utils::Shuffle(candidates);
    // The clamp repairs a damaged count: if 12 is saved but 4 are opened, the new one goes to
    // entry 4 and the count becomes 5.
    const int opened = candidates.front(), count = std::clamp(NumOpened().Get(), 0, int(openedEmojies.size()));
    OpenedAt(count).Set(opened);
    NumOpened().Set(count + 1);
    SaveHolder::SaveService()->Save(true);  // the player has paid, so save at once in case the game is closed
    // The emoji counts as opened from here on, though its wedge looks locked until OpenSegment.
    openedEmojies.push_back(opened);
    // With a single candidate there is no draw to show, and an inactive menu has nobody watching
    // the arrow.
    if (candidates.size() == 1 || !GetEntity().Active()) return OpenSegment(opened);
    StartRoutine(OpenNewEmojiRoutine(opened));
}

void EmojiWheelMenu::OpenSegment(int ind) {
    if (ind >= 0 && ind < int(segments.size())) segments[size_t(ind)]->UnLock();
    Check();
}

void EmojiWheelMenu::TurnArrow(float degrees) { arrow->GetEntity().SetLocalEuler({0, 0, degrees}); }

Routine EmojiWheelMenu::OpenNewEmojiRoutine(int ind) {
    // Slowest speed in degrees a second, and by how much that speed drops each second.
    constexpr float SLOWEST = 5, BRAKES = 300;
    const double began = Time::RealNow();
    running = true;
    turningTo = ind;
    Check();
    wheelSound = SoundManager::Instance()->PlaySound(wheelSFX, true);
    // By default emoji 2 lies at -60 - 80 = -140 degrees.
    const float target = arrowShift - 360 * float(ind) / float(numEmojies);
    float angle = arrow->GetEntity().LocalEuler().z, speed = 1000;
    if (angle < 0) angle += 360;
    for (float timer = 1.75f; timer > 0;) {
        // DeltaTime counts at most 0.1 seconds a frame, so a stall does not make the arrow leap.
        // In 1.75 seconds the speed drops from 1000 to about 475.
        timer -= DeltaTime();
        angle -= speed * DeltaTime();
        speed -= BRAKES * DeltaTime();
        TurnArrow(angle);
        co_await NextFrame();
    }
    while (angle > arrowShift) angle -= 360;
    while (angle < arrowShift) angle += 360;
    // The angle now lies less than a turn above arrowShift and the target at or below it, so the
    // way left is not negative. For emoji 2, an angle of -1000 becomes 80, which leaves 220
    // degrees. If nothing is left, the loop is skipped and there is no division by zero.
    const float delta0 = angle - target, speed0 = std::max(speed, SLOWEST);
    for (float delta = delta0; delta > 0.1f;) {
        // An overshoot counts as 0, which ends the loop and keeps a negative base out of pow.
        delta = std::clamp(angle - target, 0.0f, delta0);
        // With k = 0.5 and a speed of 475, a quarter of the way left gives 470 * 0.5 + 5 = 240.
        // The added SLOWEST keeps the arrow moving close to its goal.
        speed = (speed0 - SLOWEST) * Clamp01(std::pow(delta / delta0, k)) + SLOWEST;
        angle -= DeltaTime() * speed;
        TurnArrow(angle);
        co_await NextFrame();
    }
    TurnArrow(target);
    // Must precede OpenSegment, whose Check shows the button only when nothing is turning.
    running = false;
    OpenSegment(ind);
    SoundManager::Stop(wheelSound);
    if (newEmojiSFX) SoundManager::Instance()->PlaySound(newEmojiSFX);
    Log::Info(Format("Done in {0} seconds", Time::RealNow() - began));
}

void EmojiWheelMenu::OnDisabled() {
    if (Application::Quitting()) return;
    EndHighlight();  // the window for a new level may interrupt the player's choice
    if (running) FinishTurning();
}

void EmojiWheelMenu::FinishTurning() {
    // The routine has to stop first, or it would go on turning the arrow. Its index is lost with
    // it, which is why turningTo keeps a copy.
    StopAllRoutines();
    running = false;
    SoundManager::Stop(wheelSound);
    TurnArrow(arrowShift - 360 * float(turningTo) / float(numEmojies));
    OpenSegment(turningTo);
}

// ---- in the park ----

void EmojiWheelManager::OnStart() {
    menu = UIManager::Instance()->GetView<EmojiWheelMenu>();
    if (menu) menu->OnPlayEmoji.Add(this, &EmojiWheelManager::OnPlayEmoji);
}

void EmojiWheelManager::OnDestroyed() {
    if (menu) menu->OnPlayEmoji.RemoveAll(this, &EmojiWheelManager::OnPlayEmoji);
}

void EmojiWheelManager::OnFrame() {
    // The wheel stays shut while another view is showing or while the playEmoji action, if one is
    // set, is not allowed.
    if (!Input::Released("Wheel") || !menu || UIManager::Instance()->IsShowingSomething() ||
        (playEmoji && !playEmoji->IsActionAllowed()))
        return;
    Log::Info("Show");
    UIManager::Instance()->Show<EmojiWheelMenu>();
    if (openSFX) SoundManager::Instance()->PlaySound(openSFX);
}

void EmojiWheelManager::OnPlayEmoji(int i) {
    using namespace Corvale::Master;
    // The animations are set apart from the menu's numEmojies, so there may be fewer of them than
    // wedges.
    if (i < 0 || i >= int(emojies.size())) return;
    player->PlayEmoji(emojies[size_t(i)], false, false);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_meta_activities", "qr_emotion_start");
}
