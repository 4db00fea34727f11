#pragma once
#include <cstdint>

#include "engine/render/Renderer.h"

namespace engine {

/// Where the world is drawn, with several samples per pixel and perhaps smaller than it will be shown.
class SampledPicture {
public:
    bool Is(int width, int height, int samples) const {
        return width == this->width && height == this->height && samples == this->samples;
    }
    void Create(int width, int height, int samples);
    void Delete() const;
    /// To draw into it.
    void Bind() const;
    /// Lays it over all of the target.
    void Show(const ShotTarget& target);

    uint64_t drawnFrom = 0;  // the fingerprint of what it shows; 0: it must be drawn anew

private:
    int width = 0, height = 0, samples = -1;
    unsigned framebuffer = 0, color = 0, depth = 0;
    // With one sample per pixel: only such a picture can be shown in another size.
    unsigned plainFramebuffer = 0, plainColor = 0;
};

}  // namespace engine
