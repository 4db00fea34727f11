#pragma once

namespace engine {

/// Lowers the resolution of the world when the graphics card is too slow, depending on how long the last pictures took.
/// The resolution is a share of the screen's width and height; 1 on a card that is fast enough.
class PictureShare {
public:
    /// Tells how long the card took for one picture at the present share.
    void Add(float milliseconds);
    float Get() const { return share; }

private:
    float share = 1;
    float quickest = 0;  // of the pictures counted so far
    int pictures = 0, roomyRounds = 0;
};

}  // namespace engine
