#include "game/Hud/LoadingHints.h"

#include "engine/platform/Preferences.h"
#include "engine/platform/Translations.h"
#include "game/Common/CollectionExtensions.h"

REGISTER(LoadingHints)

void LoadingHints::OnStart() { Translations::OnChanged().Add(this, &LoadingHints::Translate); }
/// The panel is one and the same for all journeys, and each has a hint of its own.
void LoadingHints::OnEnabled() { useEventsHint ? ShowEventHint() : ShowHint(); }

int LoadingHints::HintID() { return Preferences::GetInt(HINT_SAVE_KEY); }

void LoadingHints::ShowHint() {
    if (loadingHints.empty()) return;
    const int saved = HintID(), shown = saved >= 0 && saved < int(loadingHints.size()) ? saved : 0;
    term = HINT_PREFIX + loadingHints[size_t(shown)];
    Translate();
    Preferences::SetInt(HINT_SAVE_KEY, shown + 1);
}

void LoadingHints::Translate() {
    if (!term.empty()) text->text = Translations::Get(term);
}

void LoadingHints::ShowEventHint() {
    if (!loadingHintsEvents.empty()) text->text = CollectionExtensions::GetRandomItem(loadingHintsEvents);
}
