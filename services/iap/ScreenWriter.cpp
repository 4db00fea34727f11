/*
 * Shows messages in a label that is created from a template on the first one and kept across
 * scenes; without the template, messages are dropped.
 */
#include "services/iap/ScreenWriter.h"

namespace Corvale::IAP::Internal {

REGISTER(Corvale::IAP::Internal::ScreenWriter)

void ScreenWriter::Write(const std::string& message) {
    if (!instance) {
        const Ref<Entity> original = Templates::Load("services/DebugMessages");
        if (!original) return;
        const Ref<Entity> holder = Clone(original);
        holder->KeepOnLoad();
        instance = holder->Get<ScreenWriter>();
    }
    std::string& text = instance->label->text;
    // The line break at the end also guarantees that the trimming below finds one.
    text += message + "\n";
    while (text.size() > MOST_LETTERS) text.erase(0, text.find('\n') + 1);
    instance->GetEntity().SetActive(true);
}

void ScreenWriter::Clear() {
    label->text.clear();
    GetEntity().SetActive(false);
}

}  // namespace Corvale::IAP::Internal
