#include "game/Look/Panel.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "game/Look/Parts.h"

void Panel::Paint(Painter& painter, Area area) {
    const Theme& theme = Theme::Get();
    const float half = std::min(area.w, area.h) / 2;
    switch (look) {
        case PanelLook::Window: parts::Panel(painter, area); break;
        case PanelLook::Title: parts::Title(painter, area, text); break;
        case PanelLook::Card: parts::Card(painter, area, parts::CardState::Normal); break;
        case PanelLook::WornCard: parts::Card(painter, area, parts::CardState::Worn); break;
        case PanelLook::ReadyCard: parts::Card(painter, area, parts::CardState::Ready); break;
        case PanelLook::Row: painter.Fill(area, 18, theme.cardRow); break;
        case PanelLook::Pill: parts::Pill(painter, area, text, area.h < 42 ? 20 : 22); break;
        case PanelLook::Tab: parts::Tab(painter, area, {picture}); break;
        case PanelLook::OpenTab: parts::Tab(painter, area, {picture, {}, true}); break;
        case PanelLook::Star: parts::Star(painter, area.Center(), half, text); break;
        case PanelLook::Tag: parts::Tag(painter, {area.x + 6, area.y + 8, area.w, area.h}, text); break;
        case PanelLook::Tick: parts::TickBadge(painter, area.Center()); break;
        case PanelLook::Lock: parts::LockBadge(painter, area.Center(), color); break;
        case PanelLook::Bubble: parts::Bubble(painter, area.Center(), half, color, picture, angle); break;
        case PanelLook::Rays:
            painter.Rays(area.Center(), half, 14, float(std::fmod(Time::RealNow() * 12, 360)), color);
            break;
        case PanelLook::Bar: parts::Bar(painter, area, value, color); break;
        case PanelLook::Disc:
            painter.Shadow(area, half, 12, 6, Faded(theme.ink, 0.24f));
            painter.Circle(area.Center(), half, color);
            break;
        case PanelLook::Face:
            painter.Circle(area.Center(), half, Blend(theme.white, color, 0.38f));
            painter.Picture(area, picture, 0, {}, half);
            break;
        case PanelLook::WishCard: parts::WishCard(painter, area, color); break;
        case PanelLook::Portrait: parts::Portrait(painter, area.Center(), half, picture, color); break;
        case PanelLook::Shade: painter.Fill(area, 0, Faded(theme.ink, 0.5f)); break;
        case PanelLook::Heart:
            painter.Picture(area, "heart", 3);
            painter.Text(area.Center() - Vec2(0, half * 0.08f), text, {.size = half * 0.75f, .color = theme.white});
            break;
        case PanelLook::Prints: parts::Prints(painter, area, value, color); break;
    }
}

void Panel::Wander(float steps) { value = std::fmod(value + steps, 1.0f); }

Vec2 Panel::PreferredSize(float) const {
    const Vec2 size = Get<Element>() ? Get<Element>()->Size() : Vec2(0);
    // The text may also be in a Label on the same entity.
    const Ref<Label> label = text.empty() ? Get<Label>() : nullptr;
    const std::string& shown = label ? label->text : text;
    if (look == PanelLook::Title) return {parts::TitleWidth(shown), 64};
    if (look == PanelLook::Pill)
        return {parts::PillWidth(size.y, shown, label ? label->size : size.y < 42 ? 20 : 22), size.y};
    return Get<Group>() ? Vec2(0) : size;  // with a Group on the same entity, the group decides the size
}

REGISTER(Panel, Graphic)
