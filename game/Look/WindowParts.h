#pragma once
// What windows of several kinds share.
#include "engine/Prelude.h"
#include "engine/ui/WindowFile.h"

/// The whole screen, dark behind the window, with the movement of opening.
Piece WindowRoot(const WindowFile& window, bool isFullScreen);
/// The file's "title", standing on the parent's upper edge.
Piece WindowTitle(const WindowFile& window);
/// A button, described by a form [kind, text, picture, name].
Piece WindowButton(const WindowFile& window, const Node& form, float height);
Piece CloseButton();
Piece BackButton();
/// What a scrolled list holds: as wide as the list, and longer below.
Piece ListContent(const std::string& name);
/// As tall as the list, and longer to the right.
Piece RowContent(const std::string& name, float width);
/// A bar of hearts, of a form [value, name].
Piece HeartBar(const Node& form, Vec2 anchor, Vec2 middle, Vec2 size);
/// The file's "counters" side by side from right to left; `rightEnd` is measured from the parent's upper right corner.
void AddCounters(Piece& parent, const WindowFile& window, Vec2 rightEnd);
/// The file's "tabs", standing on the parent's upper edge.
void AddTabs(Piece& parent, const WindowFile& window, float x, float width);

/// The room for a banner advert that windows as tall as the screen leave free at the bottom.
inline constexpr float BANNER_ROOM = 62;
