#pragma once
#include "engine/Prelude.h"

/// Whether the thing is within the outline of the furniture. The colliders of furniture are plain boxes, larger than
/// what is seen, and must not hide a pet that sits between them, or a bottle in a cabinet.
bool IsWithin(const Entity& thing, const Entity& furniture);
