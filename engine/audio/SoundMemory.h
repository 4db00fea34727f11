#pragma once

namespace engine {

/// Lets the sound card forget what neither plays nor is paused; it gets the samples again when they are next heard.
void ForgetIdleSounds();

}  // namespace engine
