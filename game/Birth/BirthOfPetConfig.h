#pragma once
#include "engine/Prelude.h"

/// How many hearts the kitten's story wants.
class BirthOfPetConfig final : public Asset {
public:
    int ScoresForOpen() const { return scoresForOpen; }
    int ScoresForStart() const { return scoresForStart; }

    int scoresForOpen = 6;   // with which the basket opens
    int scoresForStart = 6;  // further ones before each kitten
    FIELDS(scoresForOpen, scoresForStart)
    void Check(ContentCheck& check) const override { check.AtLeast(scoresForStart, 1, "scoresForStart"); }
};
