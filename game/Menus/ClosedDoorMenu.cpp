#include "game/Menus/ClosedDoorMenu.h"

#include "engine/ui/Label.h"
#include "game/Views/UIManager.h"

REGISTER(ClosedDoorMenu, Menu)

void ClosedDoorMenu::Initialize() {
    OnClick("buttonClose", &ClosedDoorMenu::Close);
    OnClick("Close", &ClosedDoorMenu::Close);
}

void ClosedDoorMenu::SetDescription(const std::string& headerText, const std::string& message1,
                                    const std::string& message2, int score, const std::string& lockedUiAnalyticsKey) {
    if (const Ref<Label> header = Part<Label>("header")) header->text = headerText;
    const bool hasNumber = !message2.empty();
    const auto say = [this](std::string_view part, const std::string& text, bool isShown) {
        const Ref<Label> label = Part<Label>(part);
        if (!label) return;
        label->text = text;
        label->GetEntity().SetActive(isShown);
    };
    say("lblDescr", message1, !hasNumber);
    say("lblLine1", message1, hasNumber);
    say("lblLine2", std::to_string(score), hasNumber);
    say("lblLine3", message2, hasNumber);
    uiPlace = lockedUiAnalyticsKey;
}

void ClosedDoorMenu::Close() { UIManager::Instance()->Hide(Ref<View>(this)); }
