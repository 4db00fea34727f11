/*
 * Swaps two sets of buttons in one sequence: the old set shrinks, then the new one grows, then the
 * old one is switched off. The flag isCatnapButtonActive changes at the start and tells both
 * HideOthers() and OnFrame() which set is meant.
 */
#include "game/Catnap/ButtonCatnapSwitcher.h"

#include "game/Common/SceneObject.h"
#include "game/Interactions/InteractionCommunicator.h"

REGISTER(ButtonCatnapSwitcher)

void ButtonCatnapSwitcher::Switch(bool toCatnap) {
    if (isCatnapButtonActive == toCatnap) return;
    isCatnapButtonActive = toCatnap;
    movement.Stop();
    movement = Sequence();
    const std::vector<Ref<Entity>> come = toCatnap ? std::vector{_dismountButton} : Base(),
                                   go = toCatnap ? Base() : std::vector{_dismountButton};
    const auto scale = [this](const std::vector<Ref<Entity>>& buttons, float to, Ease ease) {
        bool isFirst = true;
        for (const Ref<Entity>& button : buttons) {
            if (!button) continue;
            Tween one = Tween::Scale(button, Vec3(to), _animationDuration).With(ease).OnRealTime();
            // The first button that exists opens a new step and the rest join it, so a set moves
            // together. The second set therefore waits for the first: with 0.5 s per step, the
            // swap takes 1 s.
            if (std::exchange(isFirst, false))
                movement.Append(one);
            else
                movement.Join(one);
        }
    };
    for (const Ref<Entity>& button : come) {
        if (!button) continue;
        // Shrunk before it is switched on, or it would show at its old size until its own step
        // begins.
        button->SetLocalScale(Vec3(0.001f));
        button->SetActive(true);
    }
    scale(go, 0.001f, Ease::InBack);
    scale(come, 1, Ease::OutBack);
    movement.Call(Callback<>(this, &ButtonCatnapSwitcher::HideOthers));
}

void ButtonCatnapSwitcher::HideOthers() {
    for (const Ref<Entity>& button : isCatnapButtonActive ? Base() : std::vector{_dismountButton})
        if (button) button->SetActive(false);
}

void ButtonCatnapSwitcher::OnFrame() {
    const bool isPressed = act.IsReleased();
    if (movement.Running()) {  // while the buttons change places, a quick second click was meant for the old one
        act.Ignore();
        if (const Ref<InteractionCommunicator> paws = SceneObject::Find<InteractionCommunicator>()) paws->IgnorePress();
    } else if (isPressed && isCatnapButtonActive) {
        // CarryingPlayer listens for this button name and ends the ride on its release.
        Input::Press("Dismount");
        Input::Release("Dismount");
    }
}
