/*
 * Writes the translation of a term into whichever component of the entity shows text, and again
 * when Translations reports a change. Refresh() compares the text present with the one it last
 * wrote, and so notices when the game has put something else there. ShowText() and ShownText()
 * must look for components in the same order, or that comparison would read a different component
 * than the one written. A validator uses the same reading to report texts that would stay
 * untranslated.
 */
#include "engine/ui/TranslatedText.h"

#include "engine/content/Content.h"
#include "engine/platform/Translations.h"
#include "engine/scene/SceneBuilder.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextField.h"
#include "engine/ui/WindowFile.h"

namespace engine {

bool ShowText(const Entity& entity, const std::string& text) {
    if (const Ref<Label> label = entity.Get<Label>()) return label->text = text, true;
    if (const Ref<Button> button = entity.Get<Button>()) return button->text = text, true;
    // Silent, so that a change of language does not raise onChanged as if the player had typed.
    if (const Ref<TextField> field = entity.Get<TextField>()) return field->SetText(text, true), true;
    if (const Ref<ICaption> other = entity.Get<ICaption>()) return other->Caption() = text, true;
    return false;
}

static const std::string* ShownText(const Entity& entity) {
    if (const Ref<Label> label = entity.Get<Label>()) return &label->text;
    if (const Ref<Button> button = entity.Get<Button>()) return &button->text;
    if (const Ref<TextField> field = entity.Get<TextField>()) return &field->text;
    if (const Ref<ICaption> other = entity.Get<ICaption>()) return &other->Caption();
    return nullptr;
}

void TranslatedText::Show(Entity& place, const std::string& term, std::optional<int> number) {
    const Ref<TranslatedText> known = place.Get<TranslatedText>(), text = known ? known : place.Add<TranslatedText>();
    text->term = term;
    text->count = number;
    ShowText(place, "");  // else it would be taken for a text that the game has written there
    text->Refresh();
}

void TranslatedText::OnEnabled() {
    // The language may have changed while this was disabled and not listening.
    Refresh();
    Translations::OnChanged().Add(this, &TranslatedText::Refresh);
}

void TranslatedText::OnDisabled() { Translations::OnChanged().Remove(this, &TranslatedText::Refresh); }

void TranslatedText::Refresh() {
    const std::string* present = ShownText(GetEntity());
    // Before the first write, the text set in the scene counts as its own. With `text` "Play", a
    // label showing "Play" or nothing is translated, while one showing "Wait" is left alone.
    if (!present || (!present->empty() && *present != (shown.empty() ? text : shown))) return;
    shown = count ? Translations::ForCount(term, *count) : Translations::Get(term, text);
    ShowText(GetEntity(), shown);
}

REGISTER(TranslatedText)

/// Reports texts of windows that have no translation. Windows contain the text in the first language, and without a
/// translation players of other languages would see that.
static void CheckTexts(const std::string& file, const std::string& templateName) {
    const Ref<Entity> root = Templates::Load(templateName);
    if (!root) return;
    const std::vector<Translations::Language>& languages = Translations::Languages();
    for (const Ref<TranslatedText>& written : root->GetAllInChildren<TranslatedText>(true)) {
        const std::string meant = "\"" + written->text + "\"";
        const std::string* present = ShownText(written->GetEntity());
        // Nothing has been written by Refresh() in such a case, so a present text that differs
        // from `text` would make it give up.
        if (present && !present->empty() && *present != written->text)
            Content::Report(
                file, 0,
                "\"" + *present + "\" stays as it is in every language: " + written->term + " translates " + meant);
        // Starts at 1 because the first language is the one that the windows themselves contain.
        for (size_t i = 1; i < languages.size(); ++i)
            if (languages[i].enabled && !Translations::InEveryLanguage(written->term).count(languages[i].name))
                Content::Report(file, 0, meant + " has no text in " + languages[i].name + " (" + written->term + ")");
    }
}

// After the translations are read.
CONTENT_VALIDATOR("words", [] {
    for (const std::string& file : Content::Files(".template", "templates")) CheckTexts(file, TemplateName(file));
    for (const std::string& file : Content::Files(".window", "ui/windows"))
        CheckTexts(file, WindowFile::TemplateName(file));
})

}  // namespace engine
