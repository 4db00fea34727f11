#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Label.h"

/// Something useful or silly to read while the game loads, another thing at each start.
class LoadingHints final : public Component {
public:
    /// The next one in turn.
    void ShowHint();
    /// Any of those for a special time, as they stand.
    void ShowEventHint();
    static int HintID();
    void OnStart() override;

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

    static constexpr const char* HINT_SAVE_KEY = "HINT_KEY";  // in the preferences store: whose turn it is
    static constexpr const char* HINT_PREFIX = "UI/";
};
