#include "app/signin/CheckNewPlayerManager_R49.h"

#include "core/OptionalFields.h"
#include "engine/ui/Text.h"

DESCRIBE(CheckNewPlayerManager_R49)
{
    TEMPLATE("Prefabs/spindleStartUp_checkNewPlayer_r49");
    FIELDS(tosText)
    OPTIONAL_FIELDS(ObjLoginApple)
    BUTTONS(OnclickNewPlayer, OnclickOptionLogin, OnClickClose)
}

Routine CheckNewPlayerManager_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    m_isNewPlayer = info && info->TryGet<bool>("isNewPlayer");
    ReportLoad(info);
    ShowTerms(tosText);
    co_await UIScreen::PushRoutine(info);
}

void CheckNewPlayerManager_R49::OnclickNewPlayer()
{
    if (std::exchange(m_clickedNewPlayer, true)) return;
    ReportTap("new_player_button");
    BeginAsNewPlayer(m_isNewPlayer, /*reportsUI=*/true);
    Close();
}

void CheckNewPlayerManager_R49::OnclickOptionLogin()
{
    OpenChooser();
    ReportTap("returning_laurel_button");
}
