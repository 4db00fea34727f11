/*
 * Paints a level line filled up to `value`, and in the late frame sets the x of the player's
 * element by the same PlaceOf, so both follow one measure.
 */
#include "game/Look/Track.h"

#include <algorithm>

#include "engine/ui/Element.h"
#include "engine/ui/Painter.h"
#include "game/Look/Theme.h"

void Track::OnLateFrame() {
    const Ref<Element> element = player ? player->Get<Element>() : nullptr;
    if (element) element->position.x = PlaceOf(value);
}

void Track::Paint(Painter& painter, Area area) {
    const Theme& theme = Theme::Get();
    painter.Fill({area.x, area.y + 6, area.w, area.h}, 0, theme.Find("track_lip"));
    painter.Fill(area, 0, theme.Find("#FFF6FA"));
    // With step 216 and start 0, a value of 3 ends at 540. The clamp keeps the filling within the
    // line when the value lies beyond its marks.
    const float inset = (area.h - 20) / 2, end = std::clamp(PlaceOf(value), 0.0f, area.w);
    if (player && player->ActiveSelf()) {  // the tip of the player's portrait, which points to the line
        const Vec2 place{PlaceOf(value), area.Center().y};
        painter.Triangle(place + Vec2(-11, 46), place + Vec2(0, 28), place + Vec2(11, 46), theme.white);
    }
    if (end <= 20) return;
    const Area filled{area.x - 10, area.y + inset, end + 10, 20};
    painter.Fill(filled, 10, theme.heart);
    painter.Fill({filled.x + 6, filled.y + 3.5f, filled.w - 12, 5}, 2.5f, {1, 1, 1, 0.4f});
}

REGISTER(Track, Graphic)
