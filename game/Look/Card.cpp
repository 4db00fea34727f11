#include "game/Look/Card.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Look/Parts.h"

namespace {

struct CardStateLook {
    bool hasButton;
    ButtonKind kind;
    const char* picture;
    const char* term;  // the label when none is set
    const char* text;
};

const CardStateLook& LookOf(CardState state) {
    static const CardStateLook looks[] = {
        {true, ButtonKind::Buy, "", "", ""},
        {true, ButtonKind::Ad, "video", "card/free", "Free"},
        {true, ButtonKind::Ticket, "ticket", "", "1"},
        {true, ButtonKind::Ticket, "coin", "", ""},
        {true, ButtonKind::Go, "", "card/take", "Take"},
        {false, ButtonKind::Plain, "", "", ""},
        {false, ButtonKind::Plain, "", "card/wearing", "Wearing"},
        {false, ButtonKind::Plain, "", "", ""},
        {false, ButtonKind::Plain, "", "", ""},
    };
    return looks[int(state)];
}

}  // namespace

void Card::Show(CardState newState, const std::string& newLabel) {
    state = newState;
    label = newLabel;
    Refresh();
}

/// A label that was not set follows the player's language, which may have changed while the card was switched off.
void Card::OnEnabled() {
    if (label.empty()) Refresh();
}

void Card::OnLateFrame() {
    if (state != shownState || label != shownLabel) Refresh();
}

void Card::Refresh() {
    shownState = state;
    shownLabel = label;
    const Theme& theme = Theme::Get();
    const CardStateLook& look = LookOf(state);
    const std::string text = !label.empty() || !*look.text ? label
                             : *look.term                  ? Translations::Get(look.term, look.text)
                                                           : look.text;
    Entity& entity = GetEntity();
    if (const Ref<Entity> button = entity.FindChild("button")) {
        button->SetActive(look.hasButton);
        if (const Ref<Button> face = button->Get<Button>()) {
            face->kind = EnumName(look.kind);
            face->picture = look.picture;
            face->text = text;
        }
    }
    if (const Ref<Entity> caption = entity.FindChild("label")) {
        caption->SetActive(!look.hasButton);
        if (const Ref<Label> words = caption->Get<Label>()) {
            words->text = text;
            words->color = state == CardState::Worn ? theme.Kind(ButtonKind::Go).lip : theme.textSoft;
        }
    }
    if (const Ref<Entity> title = entity.FindChild("title")) {
        title->SetActive(!hasTail || state != CardState::Get);  // with a tail, the button takes the title's place
        if (const Ref<Label> words = title->Get<Label>())
            words->color = state == CardState::Done ? theme.textSoft : theme.text;
    }
    if (const Ref<Entity> icon = entity.FindChild("icon"))
        if (const Ref<Image> picture = icon->Get<Image>())
            picture->color = !hasFace                                 ? Faded(theme.textSoft, 0.5f)
                             : state == CardState::Locked && !hasTail ? Blend(Color(), theme.lock, 0.45f)
                                                                      : Color();
}

void Card::Paint(Painter& painter, Area area) {
    const Theme& theme = Theme::Get();
    if (hasTail) {
        const Color lip = state == CardState::Get ? theme.Kind(ButtonKind::Ticket).lip : theme.panelLip;
        const Vec2 foot{area.Center().x, area.Bottom() + 3};
        painter.Triangle(foot + Vec2(-14, 0), foot + Vec2(14, 0), foot + Vec2(0, 17), lip);
    }
    if (hasFace)
        parts::Card(painter, area,
                    state == CardState::Worn  ? parts::CardState::Worn
                    : state == CardState::Get ? parts::CardState::Ready
                                              : parts::CardState::Normal);
    if (isChosen && state != CardState::Worn) painter.Stroke(area, 20, theme.Kind(ButtonKind::Ad).bottom, 5);
    const float inset = hasTail ? 12 : 20;
    const Vec2 corner{area.Right() - inset, area.y + inset};
    if (state == CardState::Worn || state == CardState::Done) parts::TickBadge(painter, corner);
    if (state == CardState::Locked) parts::LockBadge(painter, corner, hasTail ? theme.white : theme.panelLip);
    if (isNew) parts::Tag(painter, area, Translations::Get("card/new", "NEW"));
}

REGISTER(Card, Graphic)
