#pragma once

// A picture is drawn when it is first seen, and a popup's hero takes longer than a frame. These ask for what the
// popups over a window will show, so that the next frame draws it: call them while the player waits anyway.
namespace ui {

class Views;

void drawAheadForMenu(const Views& views);
void drawAheadForLobby(const Views& views);
void drawAheadForLevel(const Views& views);

}  // namespace ui
