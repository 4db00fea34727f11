#pragma once

namespace engine {

/// One event of the window (`const SDL_Event*`): keyboard, mouse, fingers and game pads, as controls.json wants it.
/// The window's own events come here by themselves.
void HearDevice(const void* sdlEvent);

}  // namespace engine
