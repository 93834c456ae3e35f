#include "items/belts/plates/RuneActionScreen_R39.h"

#include "ui/TemplateParts.h"

DESCRIBE(RuneActionScreen_R39)
{
    TEMPLATE("Prefabs/frontEnd_rune_actions");
    FIELDS(sellRoot, swapRoot, removeRoot)
}

Routine RuneActionScreen_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    Switch(sellRoot, false);
    Switch(swapRoot, false);
    Switch(removeRoot, true);
    co_await UIScreen::PushRoutine(info);
}
