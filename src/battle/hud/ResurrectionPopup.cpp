#include "battle/hud/ResurrectionPopup.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ResurrectionPopup) {}

Routine ResurrectionPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    NOT_BUILT();
    return UIScreen::PushRoutine(info);
}
void ResurrectionPopup::CloseScreen() { UIScreen::CloseScreen(); }
