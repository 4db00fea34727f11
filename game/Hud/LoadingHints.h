#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Label.h"

/// A useful or silly hint to read while the game loads, a different one on each journey.
class LoadingHints final : public Component {
public:
    /// The next one in turn.
    void ShowHint();
    /// Shows one of `loadingHintsEvents`, the hints for a special time. These are plain texts, not terms.
    void ShowEventHint();
    static int HintID();
    void OnStart() override;
    void OnEnabled() override;

    // Set in the scene.
    Ref<Label> text;
    std::vector<std::string> loadingHints;  // terms of the translations, without "UI/"
    std::vector<std::string> loadingHintsEvents;
    bool useEventsHint = false;
    FIELDS(text, loadingHints, loadingHintsEvents, useEventsHint)
    void Check(ContentCheck& check) const override { check.Needs(text, "text"); }

private:
    void Translate();
    std::string term;  // of what is shown

    static constexpr const char* HINT_SAVE_KEY = "HINT_KEY";  // in the preferences: the number of the next hint
    static constexpr const char* HINT_PREFIX = "UI/";
};
