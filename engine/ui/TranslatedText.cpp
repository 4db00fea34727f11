#include "engine/ui/TranslatedText.h"

#include "engine/platform/Translations.h"
#include "engine/scene/Entity.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextField.h"

namespace engine {

bool ShowText(const Entity& entity, const std::string& text) {
    if (const Ref<Label> label = entity.Get<Label>()) return label->text = text, true;
    if (const Ref<Button> button = entity.Get<Button>()) return button->text = text, true;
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

void TranslatedText::OnEnabled() {
    Refresh();
    Translations::OnChanged().Add(this, &TranslatedText::Refresh);
}

void TranslatedText::OnDisabled() { Translations::OnChanged().Remove(this, &TranslatedText::Refresh); }

void TranslatedText::Refresh() {
    const std::string* present = ShownText(GetEntity());
    if (!present || (!present->empty() && *present != (shown.empty() ? text : shown))) return;
    shown = Translations::Get(term, text);
    ShowText(GetEntity(), shown);
}

REGISTER(TranslatedText)

}  // namespace engine
