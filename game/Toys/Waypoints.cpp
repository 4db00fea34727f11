#include "game/Toys/Waypoints.h"

#include "game/Common/Utils.h"

REGISTER(JumpParameters)
REGISTER(Waypoints)

void Waypoints::OnCreated() {
    const std::vector<Entity*>& points = GetEntity().Children();
    for (const int jump : jumps)
        if (jump >= 0 && jump < int(points.size()) && !points[size_t(jump)]->Get<JumpParameters>())
            points[size_t(jump)]->Add<JumpParameters>();
}

Vec3 Waypoints::Next(Ref<Entity>& point, Vec3 position) const {
    const std::vector<Entity*>& points = GetEntity().Children();
    const size_t n = points.size();
    point = n > 0 ? points.front() : nullptr;
    if (n < 2) return point ? point->Position() : position;
    const auto place = [&](size_t i) { return points[i % n]->Position(); };
    size_t nearest = 0;
    for (size_t i = 1; i < n; ++i)
        if (glm::distance(place(i), position) < glm::distance(place(nearest), position)) nearest = i;
    // Past the point before it the runner already looks at the one after it, and so cuts no corner twice.
    const Vec3 before = place(nearest + n - 1);
    const float ahead = glm::dot(Normalized(before - position), Normalized(place(nearest) - before));
    const size_t chosen = (ahead < 0 ? nearest + 1 : nearest) % n;
    if (log)
        MyDebug::Log(Format("[Race] Closes {0} {1} | {2}", nearest, glm::distance(place(nearest), position), ahead),
                     this);
    point = points[chosen];
    return point->Position();
}
