#pragma once
// Components that do something to a scene once, when a script or an event calls them.

#include "game/Pets/PetAI.h"
#include "game/PointsOfInterest/HeightAreas.h"

/// Moves its entity to the middle of other things.
class GetCenter final : public Component {
public:
    void Get();
    METHODS(Get)

    std::vector<Ref<Entity>> list;
    FIELDS(list)
};

/// Adds `ReturnToPosition` to all its children, so that they come back when they have fallen out of the world.
class ReturnToPositionSetup final : public Component {
public:
    void RestoreScripts();
    METHODS(RestoreScripts)
};

/// Finds points of interest that float above their floor or are sunk into it.
class POILevelChecker final : public Component {
public:
    /// Logs an error for each such point and returns their number.
    int CheckLevels();
    METHODS(CheckLevels)

    /// The areas that give the floor's height; the first that contains the point counts. Empty: those that the game
    /// uses.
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
    std::vector<Vec3> path;  // the last result
    Ref<PetAI> pet;
    FIELDS(poi1, poi2, path, pet)
};
