#pragma once

namespace engine {

/// Turns one event of keyboard, mouse, touch screen or game pad (`const SDL_Event*`) into the input that controls.json
/// assigns to it. Events of the game's window arrive without a call.
void HearDevice(const void* sdlEvent);

}  // namespace engine
