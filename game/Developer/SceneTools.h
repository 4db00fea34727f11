#pragma once
// What is done to a scene once, when a script or a scene's event calls for it.

#include "game/Pets/PetAI.h"
#include "game/PointsOfInterest/HeightAreas.h"

/// Goes to the middle of other things.
class GetCenter final : public Component {
public:
    void Get();
    METHODS(Get)

    std::vector<Ref<Entity>> list;
    FIELDS(list)
};

/// Lets everything that hangs on it find its way home once it has fallen out of the world.
class ReturnToPositionSetup final : public Component {
public:
    void RestoreScripts();
    METHODS(RestoreScripts)
};

/// Finds points of interest that float above their floor or are sunk into it.
class POILevelChecker final : public Component {
public:
    /// An error for each; answers how many.
    int CheckLevels();
    METHODS(CheckLevels)

    /// The first that knows a place counts; none: what the game goes by.
    std::vector<Ref<FloorHeightProvider>> heightAreas;
    FIELDS(heightAreas)
};

/// Shows the way between two points of interest, and sends a pet to the first one.
class Helper final : public Component {
public:
    void Test();
    void SetPOI();
    METHODS(Test, SetPOI)

    Ref<PointOfInterest> poi1, poi2;
    std::vector<Vec3> path;  // as last found
    Ref<PetAI> pet;
    FIELDS(poi1, poi2, path, pet)
};
