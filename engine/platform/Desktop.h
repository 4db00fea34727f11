#pragma once

namespace engine {

/// Connects the game to the desktop while a window is shown: to its browser, its clipboard and its screen saver. When
/// the display is closed, the game is saved. Without a display this does nothing.
void ConnectToDesktop();
void DisconnectFromDesktop();
/// False when no display could be opened. Windows are then invisible, but can be drawn to.
bool IsDesktopThere();

}  // namespace engine
