#pragma once

namespace engine {

/// How finely the world is drawn when a graphics card cannot keep up: as a share of the screen's width and height, by
/// the time that its last pictures took. A card with time to spare draws every pixel.
class PictureShare {
public:
    /// What one picture of the present share took the card, in milliseconds.
    void Add(float milliseconds);
    float Get() const { return share; }

private:
    float share = 1;
    float quickest = 0;  // of the pictures counted so far
    int pictures = 0, roomyRounds = 0;
};

}  // namespace engine
