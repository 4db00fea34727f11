/*
 * Opens one tab by first clearing isOpen on the Tab components of its parent's children, then
 * setting its own.
 */
#include "engine/ui/Tab.h"

#include "engine/ui/Arrival.h"
#include "engine/ui/WidgetLook.h"

namespace engine {

void Tab::Open(bool isSilent) {
    // A tap on the open tab neither replays the arrivals nor raises onOpened.
    if (isOpen) return;
    if (const Ref<Entity> parent = GetEntity().Parent())
        for (Entity* sibling : parent->Children())
            if (Tab* other = sibling->Get<Tab>().Get()) other->isOpen = false;
    isOpen = true;
    // The tab shows other content, so everything on the panel moves in again.
    if (const Ref<Entity> panel = isPlaceInList ? nullptr : GetEntity().Parent())
        panel->VisitChildren<Arrival>(false, [](Arrival& arrival) { arrival.Play(); });
    if (!isSilent) onOpened.Raise();
}

void Tab::OnPointerClick(PointerEvent& event) {
    if (Accepts()) Open();
    Button::OnPointerClick(event);
}

void Tab::Paint(Painter& painter, Area area) {
    // A closed tab loses 8 units at the top, so its bottom edge stays where it is.
    const float less = isOpen ? 0 : 8;
    WidgetLook::Get().PaintTab(painter, {area.x, area.y + less, area.w, area.h - less}, *this);
}

REGISTER(Tab, Button)

}  // namespace engine
