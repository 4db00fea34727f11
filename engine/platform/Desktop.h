#pragma once

namespace engine {

/// Opens web pages in the desktop's browser, shares its clipboard, and keeps its screen awake, as long as
/// a window is shown. When its display goes, the game is saved. Without a display nothing happens.
void ConnectToDesktop();
void DisconnectFromDesktop();
/// False where windows are drawn for nobody: the display could not be opened.
bool IsDesktopThere();

}  // namespace engine
