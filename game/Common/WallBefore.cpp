#include "game/Common/WallBefore.h"

#include "engine/physics/Physics.h"

bool WallBefore::Hides(Vec3 sign, Vec3 eye) {
    if (Time::RealNow() < nextLook) return isHidden;
    nextLook = Time::RealNow() + LOOK_AGAIN;
    static const uint32_t HOUSE = Layers::Mask({"Default"});
    constexpr float NEAR = 0.3f;  // metres; the object to which the sign belongs does not hide it
    const Vec3 way = sign - eye;
    CastHit wall;
    return isHidden = glm::length(way) > NEAR && Physics::RayCast(eye, way, glm::length(way) - NEAR, wall, HOUSE);
}
