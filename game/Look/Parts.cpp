#include "game/Look/Parts.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace parts {

namespace {

const Theme& Colors() { return Theme::Get(); }

TextStyle OutlinedText(float size, Color color, float outline, Color outlineColor) {
    return {.size = size, .color = color, .outline = outline, .outlineColor = outlineColor};
}

// The strip of light on everything that looks like a sweet.
void LightStrip(Painter& painter, Area area, float strength = 0.22f) {
    const float height = area.h * 0.30f, side = area.h * 0.12f;
    painter.Fill({area.x + side, area.y + area.h * 0.06f, area.w - 2 * side, height}, height / 2, {1, 1, 1, strength});
}

// A triangle with a round tip that leans outwards; the pill in front hides its foot. `corner` is the
// pill's upper left corner, or its right one with `side` 1.
void Ear(Painter& painter, Vec2 corner, float side) {
    const auto at = [&](float x, float y) { return corner + Vec2(-side * x, y); };
    const auto paint = [&](Vec2 tip, float round, Vec2 outerFoot, Vec2 innerFoot, Color color) {
        std::array<Vec2, 8> corners;
        corners[0] = at(outerFoot.x, outerFoot.y);
        for (int i = 0; i < 6; ++i) {
            const float angle = (-170 + 27 * float(i)) * 3.14159265f / 180;
            corners[size_t(i) + 1] = at(tip.x + round * std::cos(angle), tip.y + round * std::sin(angle));
        }
        corners[7] = at(innerFoot.x, innerFoot.y);
        if (side > 0) std::reverse(corners.begin(), corners.end());
        painter.Polygon(corners.data(), 8, color);
    };
    paint({27, -11.5f}, 5.5f, {15, 12}, {58, 12}, Colors().title);
    paint({31, 1}, 4, {24, 14}, {48, 14}, Colors().ear);
}

void Shade(Painter& painter, Area area, float radius, float blur, float down, float strength) {
    painter.Shadow(area, radius, blur, down, Faded(Colors().ink, strength));
}

void Lip(Painter& painter, Area area, float radius, float lip, Color color) {
    painter.Fill({area.x, area.y + std::min(lip, 0.0f), area.w, area.h + std::abs(lip)}, radius, color);
}

}  // namespace

void Panel(Painter& painter, Area area) {
    const Theme& theme = Colors();
    Shade(painter, area, 30, 26, 12, 0.30f);
    Lip(painter, area, 30, 7, theme.panelLip);
    painter.Fill(area, 30, theme.panel, theme.panelLow);
    painter.Stroke(area.Inset(5), 25, Faded(theme.white, 0.85f), 3);
}

float TitleWidth(std::string_view text) { return std::max(240.0f, TextWidth(text, 34) + 96); }

void Title(Painter& painter, Area pill, std::string_view text) {
    const Theme& theme = Colors();
    Ear(painter, {pill.x, pill.y}, -1);
    Ear(painter, {pill.Right(), pill.y}, 1);
    Shade(painter, pill, 30, 12, 6, 0.20f);
    Lip(painter, pill, 30, 6, theme.titleLip);
    painter.Fill(pill, 30, theme.titleTop, theme.title);
    painter.Text(pill.Center(), text, OutlinedText(34, theme.white, 2.5f, theme.titleLip));
}

float ButtonWidth(float height, std::string_view text, bool hasPicture) {
    return std::max(height < 60 ? 84.0f : 200.0f, TextWidth(text, height * 0.4f) + 70 + (hasPicture ? height : 0));
}

void Button(Painter& painter, Area area, const ButtonLook& look) {
    const Theme& theme = Colors();
    const Theme::KindColors& colors = theme.Kind(look.kind);
    const bool isOff = look.kind == ButtonKind::Off, isPlain = look.kind == ButtonKind::Plain;
    const float size = area.h < 60 ? 0.62f : 1;  // small ones are flatter
    const float lip = (6 - 4 * look.pressed) * (0.4f + 0.6f * size), radius = area.h * 0.36f;
    const Area face = area.Moved(0, 4 * look.pressed * size);
    if (!isOff && look.pressed < 0.5f) Shade(painter, face, radius, 12 * size, 7 * size, 0.22f * (1 - look.pressed));
    Lip(painter, face, radius, lip, colors.lip);
    painter.Fill(face, radius, colors.top, colors.bottom);
    LightStrip(painter, face);

    const float textSize = look.textSize > 0 ? look.textSize : area.h * 0.40f;
    const float textWidth = TextWidth(look.text, textSize);
    const float pictureSize = look.picture.empty() ? 0 : area.h * 0.78f;
    const float gap = pictureSize > 0 && textWidth > 0 ? area.h * 0.08f : 0;
    const float left = face.Center().x - (pictureSize + gap + textWidth) / 2;
    const Vec2 textAt{left + pictureSize + gap + textWidth / 2, face.Center().y};
    if (isPlain) {
        painter.Text(textAt, look.text, {.size = textSize, .color = theme.text});
    } else {
        const Color color = Faded(theme.white, isOff ? 0.75f : 1);
        const Color lip = Faded(colors.lip, isOff ? 0.6f : 1);
        painter.Text(textAt, look.text, OutlinedText(textSize, color, std::max(textSize * 0.075f, 1.8f), lip));
    }
    if (pictureSize > 0)
        painter.Picture(Area::Around({left + pictureSize / 2, face.Center().y}, pictureSize, pictureSize), look.picture,
                        pictureSize * 0.055f, Faded({}, isOff ? 0.5f : 1));
}

void RoundButton(Painter& painter, Vec2 center, float radius, ButtonKind kind, std::string_view picture, float pressed,
                 std::string_view badge) {
    const Theme& theme = Colors();
    const Theme::KindColors& colors = theme.Kind(kind);
    const float lip = (radius > 45 ? 6.0f : 5.0f) * (1 - 0.65f * pressed);
    const Vec2 middle = center + Vec2(0, 3.5f * pressed);
    const auto around = [&](float r) { return Area::Around(middle, 2 * r, 2 * r); };
    if (pressed < 0.5f && kind != ButtonKind::Off) Shade(painter, around(radius), radius, 12, 7, 0.24f * (1 - pressed));
    painter.Circle(middle + Vec2(0, lip), radius, colors.lip);
    painter.Circle(middle, radius, colors.top, colors.bottom);
    painter.Ring(middle, radius - 3.5f, 3, {1, 1, 1, 0.55f});
    const bool isSign = picture.substr(0, 5) == "sign_";
    if (isSign) {
        const Color color = kind == ButtonKind::Plain ? theme.text : theme.white;
        painter.Picture(around(radius * 0.62f), picture, 0, color);
    } else {
        painter.Picture(around(radius * 0.74f), picture, radius * 0.05f, Faded({}, kind == ButtonKind::Off ? 0.5f : 1));
    }
    if (!badge.empty()) {
        const Vec2 dot = middle + Vec2(radius, -radius) * 0.72f;
        painter.Circle(dot, 12, theme.white);
        painter.Circle(dot, 10, theme.alert);
        painter.Text(dot, badge, {.size = badge.size() > 2 ? 11.0f : 15.0f, .color = theme.white});
    }
}

static constexpr float NUMBER_FROM = 53;  // right of the widest pictures

float CounterWidth(std::string_view number, bool hasPlus) {
    return NUMBER_FROM + std::max(20.0f, TextWidth(number, 24)) + (hasPlus ? 44 : 26);
}

void Counter(Painter& painter, Area area, std::string_view picture, std::string_view number, bool hasPlus, float pulse,
             std::optional<Color> numberColor) {
    const Theme& theme = Colors();
    painter.Fill(area, area.h / 2, Faded(theme.hud, 0.62f));
    painter.Stroke(area, area.h / 2, Faded(theme.white, 0.18f), 2);
    const Vec2 middle{area.x + 20, area.Center().y};
    painter.Picture(Area::Around(middle, 56 * pulse, 56 * pulse), picture, 2.5f);
    painter.Text({area.x + NUMBER_FROM, area.Center().y}, number,
                 {.size = 24, .color = numberColor.value_or(theme.white), .align = TextAlign::Left});
    if (hasPlus) {
        const Vec2 plus{area.Right() - 21, area.Center().y};
        painter.Circle(plus, 16, theme.Kind(ButtonKind::Go).bottom);
        painter.Fill(Area::Around(plus, 17, 4.5f), 2.2f, theme.white);
        painter.Fill(Area::Around(plus, 4.5f, 17), 2.2f, theme.white);
    }
}

void Card(Painter& painter, Area area, CardState state) {
    const Theme& theme = Colors();
    const Theme::KindColors& go = theme.Kind(ButtonKind::Go);
    const Theme::KindColors& gold = theme.Kind(ButtonKind::Ticket);
    Shade(painter, area, 20, 12, 5, 0.20f);
    if (state == CardState::Worn) {
        Lip(painter, area, 20, 4, go.lip);
        painter.Fill(area, 20, theme.Find("sel"), theme.Find("sel_low"));
        painter.Stroke(area, 20, go.bottom, 5);
    } else if (state == CardState::Ready) {
        Lip(painter, area, 20, 5, gold.lip);
        painter.Fill(area, 20, Blend(theme.ray, theme.white, 0.2f), Blend(theme.ray, gold.top, 0.25f));
    } else {
        Lip(painter, area, 20, 4, theme.panelLip);
        painter.Fill(area, 20, theme.white, theme.card);
    }
}

void TickBadge(Painter& painter, Vec2 center) {
    const Theme& theme = Colors();
    painter.Circle(center, 15, theme.Kind(ButtonKind::Go).bottom);
    painter.Picture(Area::Around(center, 19, 19), "sign_tick", 0, theme.white);
}

void LockBadge(Painter& painter, Vec2 center, Color ground) {
    painter.Circle(center, 17, ground);
    painter.Picture(Area::Around(center, 21, 21), "sign_lock", 0, Colors().textSoft);
}

void Tag(Painter& painter, Area card, std::string_view text) {
    const Theme& theme = Colors();
    const float width = TextWidth(text, 15) + 28;
    const Area pill{card.x - 6, card.y - 8, width, 26};
    painter.Fill(pill, 13, theme.alert);
    painter.Text(pill.Center(), text, {.size = 15, .color = theme.white});
}

void Tab(Painter& painter, Area area, const TabLook& look) {
    const Theme& theme = Colors();
    const Area body{area.x, area.y, area.w, area.h + (look.isOpen ? 12.0f : 2.0f)};
    painter.Fill(body, 18, look.isOpen ? theme.panel : theme.Find("tab_off"));
    const float size = look.isOpen ? 56 : 46, gap = 14, textSize = 19;
    const float textWidth = look.text.empty() ? 0 : TextWidth(look.text, textSize) + gap;
    Vec2 middle{area.Center().x - textWidth / 2, area.y + 4 + area.h / 2 - 2};
    painter.Picture(Area::Around(middle, size, size), look.picture, 0, Faded({}, look.isOpen ? 1 : 0.85f));
    if (!look.text.empty()) {
        middle.x += (size + gap + textWidth) / 2;
        painter.Text(middle, look.text, {.size = textSize, .color = look.isOpen ? theme.text : theme.textSoft});
    }
    if (look.hasNews) {
        const Vec2 dot{area.Right() - 12, area.y + 6};
        painter.Circle(dot, 12, theme.white);
        painter.Circle(dot, 9, theme.alert);
    }
}

void Bar(Painter& painter, Area area, float value, Color color) {
    painter.Fill(area, area.h / 2, Colors().line);
    value = Clamp01(value);
    if (value <= 0) return;
    const Area filled{area.x, area.y, std::max(area.h, area.w * value), area.h};
    painter.Fill(filled, area.h / 2, color);
    if (filled.w > area.h)
        painter.Fill({filled.x + area.h * 0.3f, filled.y + area.h * 0.18f, filled.w - area.h * 0.6f, area.h * 0.28f},
                     area.h * 0.14f, {1, 1, 1, 0.4f});
}

void Switch(Painter& painter, Area area, float value) {
    const Theme& theme = Colors();
    const Theme::KindColors& on = theme.Kind(ButtonKind::Go);
    const Theme::KindColors& off = theme.Kind(ButtonKind::Off);
    Lip(painter, area, area.h / 2, 4, Blend(off.lip, on.lip, value));
    painter.Fill(area, area.h / 2, Blend(off.bottom, on.bottom, value));
    const float knob = 18;
    const Vec2 center{area.x + 22 + (area.w - 44) * value, area.Center().y};
    painter.Circle(center + Vec2(0, 2), knob, Faded(theme.ink, 0.16f));
    painter.Circle(center, knob, theme.white);
}

float StartOfText(Area area, std::string_view text) {
    return area.x + 22 + std::min(0.0f, area.w - 44 - TextWidth(text, WRITTEN_SIZE));
}

void TextField(Painter& painter, Area area, const WrittenText& written, bool isCaretSeen) {
    const Theme& theme = Colors();
    painter.Fill(area, 18, theme.white);
    painter.Stroke(area, 18, written.isFocused ? theme.Wish(3) : theme.line, 4);
    const Area inside = area.Inset(4);
    painter.Clip(inside);
    const float x = StartOfText(area, written.text), middle = area.Center().y;
    if (written.isSelected)
        painter.Fill({x - 4, middle - 17, TextWidth(written.text, WRITTEN_SIZE) + 8, 34}, 8,
                     Faded(theme.Wish(3), 0.3f));
    if (!written.text.empty())
        painter.Text({x, middle}, written.text, {.size = WRITTEN_SIZE, .color = theme.text, .align = TextAlign::Left});
    else if (!written.isFocused)
        painter.Text({x, middle}, written.hint,
                     {.size = WRITTEN_SIZE, .color = theme.textSoft, .align = TextAlign::Left});
    const float caret = x + TextWidth(written.beforeCaret, WRITTEN_SIZE);
    if (written.isFocused && !written.isSelected && isCaretSeen)
        painter.Fill({caret - 1, middle - 15, 3, 30}, 1.5f, theme.Wish(3));
    painter.Unclip();
}

float PillWidth(float height, std::string_view text, float textSize) {
    return TextWidth(text, textSize) + height * 0.95f;
}

void Pill(Painter& painter, Area area, std::string_view text, float textSize) {
    const Theme& theme = Colors();
    painter.Fill(area, area.h * 0.42f, Faded(theme.hud, 0.74f));
    painter.Text(area.Center(), text, {.size = textSize, .color = theme.white});
}

void Star(Painter& painter, Vec2 center, float radius, std::string_view text) {
    const Theme& theme = Colors();
    constexpr int points = 14;
    const auto corner = [&](int i) {
        const float angle = float(i) * 3.14159265f / points, r = i % 2 ? radius * 0.86f : radius;
        return center + r * Vec2(std::sin(angle), -std::cos(angle));
    };
    painter.Circle(center, radius * 0.87f, theme.alert);
    for (int i = 0; i < 2 * points; i += 2) painter.Triangle(corner(i - 1), corner(i), corner(i + 1), theme.alert);
    painter.Text(center, text, {.size = radius * 0.48f, .color = theme.white});
}

void Bubble(Painter& painter, Vec2 center, float radius, Color border, std::string_view picture, float angle) {
    const Theme& theme = Colors();
    const float turn = angle * 3.14159265f / 180;
    const Vec2 out{-std::sin(turn), std::cos(turn)}, side{out.y, -out.x};
    const float share = std::min(radius / 46, 1.0f);  // small ones have a small tail, or it would not fit their ring
    const auto tail = [&](float from, float tip, float half, Color color) {
        const Vec2 foot = center + out * from;
        painter.Triangle(foot - side * half * share, center + out * (radius + tip * share), foot + side * half * share,
                         color);
    };
    Shade(painter, Area::Around(center, 2 * radius, 2 * radius), radius, 12, 5, 0.16f);
    tail(radius * 0.82f, 18, 15, border);
    painter.Circle(center, radius, border);
    tail((radius - 5) * 0.9f, 11, 11, theme.white);
    painter.Circle(center, radius - 5, theme.white);
    painter.Picture(Area::Around(center, radius * 1.52f, radius * 1.52f), picture);
}

void WishCard(Painter& painter, Area area, Color border) {
    Shade(painter, area, 20, 14, 6, 0.24f);
    painter.Fill(area, 20, Colors().white);
    painter.Stroke(area.Inset(1), 19, border, 4.5f);
}

void Portrait(Painter& painter, Vec2 center, float radius, std::string_view face, Color rim) {
    const float inner = radius * 0.87f;
    painter.Circle(center, radius, rim);
    painter.Circle(center, inner, Colors().Find("sky"));
    painter.Picture(Area::Around(center, 2 * inner, 2 * inner), face, 0, {}, inner);
}

void Stick(Painter& painter, Vec2 center, Vec2 at, bool isHeld, std::string_view sign) {
    const Theme& theme = Colors();
    constexpr float radius = 88, knobRadius = 38;
    painter.Circle(center, radius, Faded(theme.hud, isHeld ? 0.34f : 0.22f));
    painter.Ring(center, radius - 1.5f, 3, Faded(theme.white, 0.5f));
    const std::array<Vec2, 4> directions{Vec2(1, 0), Vec2(0, 1), Vec2(-1, 0), Vec2(0, -1)};
    for (const Vec2 direction : directions) {
        const Vec2 foot = center + direction * (radius - 20), across{direction.y, -direction.x};
        painter.Triangle(foot - across * 9.0f, foot + direction * 9.0f, foot + across * 9.0f, Faded(theme.white, 0.6f));
    }
    Shade(painter, Area::Around(at, 2 * knobRadius, 2 * knobRadius), knobRadius, 10, 5, 0.22f);
    painter.Circle(at, knobRadius, theme.white, theme.Kind(ButtonKind::Plain).bottom);
    painter.Picture(Area::Around(at, 42, 42), sign, 0, Faded(theme.title, 0.75f));
}

void Prints(Painter& painter, Area area, float shift, Color color) {
    const Vec2 step(93, 82);
    const float size = 38, start = 1 + shift - std::floor(shift);
    for (int row = 0; float(row) * step.y < area.h + size; ++row)
        for (float x = (float(row % 2) / 2 - start) * step.x; x < area.w + size; x += step.x)
            painter.Picture(Area::Around({area.x + x, area.y + float(row) * step.y + size / 2}, size, size), "sign_paw",
                            0, color);
}

}  // namespace parts
