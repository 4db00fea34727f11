#pragma once
#include <cstdint>

#include "engine/render/Renderer.h"

namespace engine {

/// The picture into which the world is drawn before it goes to the screen. It has several samples per pixel, and may
/// have a lower resolution than the screen.
class SampledPicture {
public:
    bool Is(int width, int height, int samples) const {
        return width == this->width && height == this->height && samples == this->samples;
    }
    void Create(int width, int height, int samples);
    void Delete() const;
    /// Makes it the target of drawing.
    void Bind() const;
    /// Copies it to the target, stretched to the target's size.
    void Show(const ShotTarget& target);

    uint64_t drawnFrom = 0;  // the fingerprint of what it shows; 0: it must be drawn anew

private:
    int width = 0, height = 0, samples = -1;
    unsigned framebuffer = 0, color = 0, depth = 0;
    // A second picture with one sample per pixel, because OpenGL can stretch only such a picture.
    unsigned plainFramebuffer = 0, plainColor = 0;
};

}  // namespace engine
