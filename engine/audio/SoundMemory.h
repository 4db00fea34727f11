#pragma once

namespace engine {

/// Frees the sound card's copies of all sounds that neither play nor are paused. A sound is copied again when it is
/// next played.
void ForgetIdleSounds();

}  // namespace engine
