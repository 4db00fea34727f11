#include "game/Hud/SafeArea.h"

#include <algorithm>

#include "game/Hud/SafeAreaUtility.h"

REGISTER(SafeArea)

void SafeArea::Apply() {
    const float offset = std::max(SafeAreaUtility::GetSafeArea().x - NARROW, 0.0f);
    for (const Ref<Element>& element : leftSide)
        if (element) element->position.x += offset;
    for (const Ref<Element>& element : rightSide)
        if (element) element->position.x -= offset;
}
