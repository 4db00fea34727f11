#pragma once

namespace engine {

/// Opens web pages in the desktop's browser, shares its clipboard, and keeps its screen awake, as long as
/// a window is shown. When its display goes, the game is saved. Without a display nothing happens.
void ConnectToDesktop();
void DisconnectFromDesktop();
/// False when the display could not be opened. Windows can then be drawn, but nobody sees them.
bool IsDesktopThere();

}  // namespace engine
