#pragma once
#include "engine/Prelude.h"
#include "engine/ui/WindowFile.h"

/// A Card with its parts, as windows' files describe one: { "name", "icon", "title", "state", "label", "new" }.
/// `iconShare` is the picture's size as a share of the card's shorter side.
Piece CardPiece(const WindowFile& window, const Node& form, Vec2 size, float iconShare);
/// Only the picture of such a form; touches go through it.
Piece CardIcon(const Node& form, Area area);
