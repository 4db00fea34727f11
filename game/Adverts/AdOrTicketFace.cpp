#include "game/Adverts/AdOrTicketFace.h"

#include "engine/ui/Image.h"
#include "engine/ui/TranslatedText.h"
#include "game/Look/Card.h"
#include "game/Look/Theme.h"

Ref<Button> AdOrTicketFace::ButtonOf(const Entity& on) {
    if (const Ref<Button> own = on.Get<Button>()) return own;
    const Ref<Entity> below = on.FindChild("button");
    return below ? below->Get<Button>() : nullptr;
}

void AdOrTicketFace::Show(const Entity& on, bool isForTickets, int price, bool keepsText) {
    const bool hasChanged = wasForTickets != isForTickets;
    wasForTickets = isForTickets;
    const std::string picture = isForTickets ? "ticket" : "video";
    const Ref<Entity> sign = on.FindChild("Video");
    if (const Ref<Image> image = sign ? sign->Get<Image>() : nullptr) image->picture = picture;

    const Ref<Card> card = on.Get<Card>();
    const Ref<Entity> tag = on.FindChild("price");  // a tag with the price, on parts that are only a picture
    const Ref<Button> button = tag ? tag->Get<Button>() : ButtonOf(on);
    std::string* const text = card ? &card->label : button ? &button->text : nullptr;
    if (!text) return;
    if (hasChanged && isForTickets) adText = *text;
    if (!keepsText && isForTickets) *text = std::to_string(price);
    if (!keepsText && hasChanged && !isForTickets) *text = adText;
    if (card) return card->Show(isForTickets ? CardState::Ticket : CardState::Ad, *text);
    button->kind = EnumName(isForTickets ? ButtonKind::Ticket : ButtonKind::Ad);
    button->picture = picture;
    // The language may have changed while the button showed the price.
    if (const Ref<TranslatedText> translated = on.Get<TranslatedText>()) translated->Refresh();
}
