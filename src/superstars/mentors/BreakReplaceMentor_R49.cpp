#include "superstars/mentors/BreakReplaceMentor_R49.h"

#include "core/EngineUtils.h"
#include "engine/ui/Text.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"

DESCRIBE(BreakReplaceMentor_R49)
{
    FIELDS(lbCost)
    BUTTONS(OnClickManager, OnClickReplace, OnClickRemove)
}

void BreakReplaceMentor_R49::UpdateUI(int64_t removeCost, Callback<> manage, Callback<> replace, Callback<> remove)
{
    Write(lbCost, EngineUtils::FormatTruncateLargeNum(double(removeCost)));
    onclickManagerCallback = std::move(manage);
    onclickReplaceCallback = std::move(replace);
    onclickRemoveCallback = std::move(remove);
}

void BreakReplaceMentor_R49::Answer(Callback<> chosen)
{
    SimplePopupController::Instance()->OnNewContextCommonClick(); // closes the menu, and this panel with it
    chosen();
}
