#include "game/Saving/SavingNotice.h"

#include "engine/platform/Preferences.h"
#include "engine/platform/Translations.h"

REGISTER(SavingNotice)

/// If nothing could be written from the start, the player has been told before the game began.
void SavingNotice::OnStart() { isSaving = Preferences::Store().IsDurable(); }

void SavingNotice::OnFrame() {
    if (Preferences::Store().IsDurable() != isSaving) {
        isSaving = !isSaving;
        message->text = Translations::Get(isSaving ? "UI/saving_works" : "UI/saving_fails");
        shownUntil = Time::RealNow() + seconds;
    }
    message->GetEntity().SetActive(Time::RealNow() < shownUntil);
}
