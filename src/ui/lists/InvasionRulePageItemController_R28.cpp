#include "ui/lists/InvasionRulePageItemController_R28.h"

#include "engine/ui/Image.h"

DESCRIBE(InvasionRulePageItemController_R28)
{
    TEMPLATE("Prefabs/Popup/PageDot");
    FIELDS(dot)
}

void InvasionRulePageItemController_R28::SetPageItemState(bool enabled) { dot->SetComponentEnabled(enabled); }
