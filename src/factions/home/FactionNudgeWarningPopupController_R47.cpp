#include "factions/home/FactionNudgeWarningPopupController_R47.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"

DESCRIBE(FactionNudgeWarningPopupController_R47)
{
    TEMPLATE("Prefabs/frontEnd_faction_nudge_warning_r47");
    FIELDS(countdownController, expiredGroup, screenTitleTxt, warningBodyTxt)
}

Routine FactionNudgeWarningPopupController_R47::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isResting = info && info->KeyExists(SCREEN_KEY);
    std::string body = "!!R47_FACTION_WARNING_BODY_1";
    if (isResting) body = "!!R47_FACTION_WARNING_BODY_2";
    else if (info && info->KeyExists(BODY_KEY)) body = info->Get<std::string>(BODY_KEY);
    Write(screenTitleTxt, ZQXLocalization::Get(isResting ? "!!SUBSCRIPTION_WARNING_TITLE" : "!!R47_FACTION_WARNING_TITLE"));
    Write(warningBodyTxt, ZQXLocalization::Get(body));
    Switch(expiredGroup, isResting);
    if (isResting) countdownController->SetEndTime(TFUtils::EpochToDateTime(info->Get<uint32_t>(SCREEN_KEY)));
    co_await UIScreen::PushRoutine(info);
}
