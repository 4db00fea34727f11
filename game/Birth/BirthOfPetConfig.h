#pragma once
#include "engine/Prelude.h"

/// How many hearts the player must earn for the kitten's story to go on.
class BirthOfPetConfig final : public Asset {
public:
    int ScoresForOpen() const { return scoresForOpen; }
    int ScoresForStart() const { return scoresForStart; }

    int scoresForOpen = 6;   // hearts at which the basket opens
    int scoresForStart = 6;  // further hearts before each kitten
    FIELDS(scoresForOpen, scoresForStart)
    void Check(ContentCheck& check) const override { check.AtLeast(scoresForStart, 1, "scoresForStart"); }
};
