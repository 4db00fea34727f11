#pragma once
#include "engine/Prelude.h"
#include "engine/tween/Tween.h"

/// Lets a thing that leaves the paws fly to where it belongs, in an arc of that height (metres).
Tween Toss(const Ref<Entity>& thing, Vec3 place, Quat turn, float arc = 0.15f);
