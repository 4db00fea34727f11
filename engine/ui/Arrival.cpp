/*
 * Works out from the real time since Play how far an element is between its starting pose and its
 * rest, and writes this into the element's motion. Play takes the first step itself, so the
 * starting pose does not wait for the next late frame.
 */
#include "engine/ui/Arrival.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/ui/Motion.h"

namespace engine {

void Arrival::Play() {
    since = Time::RealNow();
    hasArrived = false;
    OnLateFrame();
}

void Arrival::Move(Element& element, float passed) const {
    const float t = Clamp01(passed / std::max(seconds, 1e-3f)), way = Overshoot(t, overshoot);
    element.motion.move = from * (1 - way);
    element.motion.scale = fromScale + (1 - fromScale) * way;
    element.motion.opacity = Clamp01(2 * t);
    if (breath > 0 && t >= 1) element.motion.move.y += breath * std::sin((passed - seconds) / 1.6f * 6.2831853f);
}

void Arrival::OnLateFrame() {
    if (hasArrived) return;
    const float passed = float(Time::RealNow() - since) - after;
    float last = passed;
    if (isOneByOne) {
        for (Entity* child : GetEntity().Children()) {
            if (!child->ActiveSelf()) continue;
            if (Element* element = child->Get<Element>().Get()) Move(*element, last);
            last -= 0.02f;
        }
    } else if (Element* element = GetEntity().Get<Element>().Get()) {
        Move(*element, passed);
    }
    // `last` is now 0.02 s behind the last child, so none is cut short.
    hasArrived = last >= seconds && breath <= 0;
}

REGISTER(Arrival)

}  // namespace engine
