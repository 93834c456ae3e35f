#include "ui/popups/TooltipLoader.h"

#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "ui/popups/UIToolTipController.h"

DESCRIBE(TooltipLoader)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<UIToolTipController> TooltipLoader::ToolTipController()
{
    if (Load(_toolTipController)) {
        _toolTipController->ForceStart();
        UILoading::AddToBottomMenu(templateObject);
    }
    if (_toolTipController && LKGame_R50::HasInstance()) LKGame_R50::Instance()->TooltipInited = true;
    return _toolTipController;
}
