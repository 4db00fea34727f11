/*
 * Asks the communicator each frame what the player faces and shows that visitor's number of likes.
 * `SetText` drives both panel and buttons: a new text offers the Like button, an empty one hides
 * the panel and starts a timer that swaps the buttons. `LikesManager` reads `lastNPC` and
 * `disable`, so a like can still go to the visitor while that timer runs.
 */
#include "game/Park/LikesInfo.h"

#include "game/Common/SceneObject.h"
#include "game/Views/UIManager.h"

REGISTER(LikesInfo)
REGISTER(LegendaryMaskController)

static void Switch(const char* button, bool on) {
    if (const Ref<UIManager> views = UIManager::Instance()) views->SetButtonState(button, on);
}

void LikesInfo::OnFrame() {
    if (disable) {
        if (disabled) return;
        SetText("");
        // Cancels a pending switch, also one that `SetText` has just set up, since both buttons go
        // off at once.
        hiding.Stop();
        Switch("Like", false);
        Switch("LikeInactive", false);
        disabled = true;
        return;
    }
    if (disabled) {
        Switch("LikeInactive", Enabled());
        disabled = false;
    }
    if (!communicator) communicator = SceneObject::Find<InteractionCommunicator>();
    const Ref<IInteractable> active = communicator ? communicator->ActiveInterface : nullptr;
    const Ref<IInteractable> seen = active ? active->Interface() : nullptr;
    if (RavidoduzNPC* const visitor = dynamic_cast<RavidoduzNPC*>(seen.Get())) {
        // The empty text matters when the counts agree: after a visitor with 5 likes and a look
        // away, the next one with 5 must open the panel again.
        if (visitor->numLikes != shownLikes || prevText.empty())
            SetText(std::to_string(shownLikes = visitor->numLikes));
        lastNPC = visitor;
    } else {
        SetText("");
    }
}

void LikesInfo::OnDisabled() {
    if (infoPanel) infoPanel->SetActive(false);
    prevText.clear();
}

void LikesInfo::SetText(const std::string& text) {
    if (text == prevText) return;
    prevText = text;
    if (lblInfo && !text.empty()) lblInfo->text = text;
    if (infoPanel) infoPanel->SetActive(!text.empty());
    hiding.Stop();
    if (text.empty()) {
        hiding = CallLater(this, hideTime, {this, &LikesInfo::SwitchLikeOff});
    } else {
        Switch("Like", true);
        Switch("LikeInactive", false);
    }
}

void LikesInfo::SwitchLikeOff() {
    Switch("Like", false);
    Switch("LikeInactive", Enabled() && !disable);
}

void LegendaryMaskController::OnFrame() {
    if (visual) visual->SetRotation(visual->Rotation() * FromAxis(UP, rotationSpeed * Time::Delta()));
}
