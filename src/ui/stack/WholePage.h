#pragma once

class UIScreen;

// Neither a popup nor a sheet: nothing of what lies below it may be seen.
bool IsWholePage(const UIScreen& screen);
