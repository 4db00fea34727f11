// Checks that the names of all things in the plans are translated. Otherwise the player would read the term.
#include "engine/Prelude.h"
#include "engine/platform/Translations.h"

namespace {

constexpr const char* TERM_FIELDS[] = {"interactableName", "closedHeaderKey", "closedDescriptionKey",
                                       "_closedDescrKey"};

void CheckTerms() {
    for (const std::string& file : Content::Files(".json", "world")) {
        Node plan;
        if (!Content::Read(file, plan)) continue;
        for (const auto& [section, entries] : plan.Entries())
            for (const Node& entry : entries.Items())
                for (const char* field : TERM_FIELDS) {
                    const std::string term = entry[field].AsString();
                    const bool isKnown = term.empty() || !Translations::InEveryLanguage(term).empty();
                    ContentCheck(file, entry.line, entry["id"].AsString())
                        .That(isKnown, "'" + term + "' has no text in content/translations");
                }
    }
}

// After the translations are read.
CONTENT_VALIDATOR("words of the plans", CheckTerms)

}  // namespace
