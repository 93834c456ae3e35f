#include "pvp/PVPNotificationPopupController.h"

#include "core/ZQXLocalization.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PVPNotificationPopupLoader) { SCENE("FrontEndScene"); }
DESCRIBE(PVPNotificationPopupController)
{
    TEMPLATE("Prefabs/frontEnd_pvp_notification");
    FIELDS(titleText, wordsText, showTween)
    BUTTONS(OnClickClose)
}

void PVPNotificationPopupController::Show(const std::string& title, const std::string& words)
{
    Write(titleText, ZQXLocalization::Get(title));
    Write(wordsText, ZQXLocalization::Get(words));
    PlayTween(showTween);
}

void PVPNotificationPopupController::OnClickClose() { PVPNotificationPopupLoader::Instance()->DestroyController(); }
