/*
 * Turns the scene's markers into a smooth closed path.
 */
#include "game/Player/Path.h"

#include "game/Effects/Flights/Bezier.h"

namespace Purrwick {

REGISTER(Purrwick::Path)

void Path::CreatePath() {
    path.clear();
    if (points.empty()) return;
    std::vector<Vec3> places;
    // The index wraps round: three markers are visited as 0, 1, 2, 0, 1.
    for (size_t i = 0; i < points.size() + 2; ++i) places.push_back(points[i % points.size()]->Position());
    path = Corvale::Utils::Bezier::GetCurved(places, 100);
}

}  // namespace Purrwick
