#include "app/signin/LoginAccountNotFound_R49.h"

#include "analytics/TrackUIData_R49.h"
#include "app/signin/CheckLoginManager_R49.h"
#include "app/signin/CheckNewPlayerManager_R49.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"

DESCRIBE(LoginAccountNotFound_R49)
{
    TEMPLATE("Prefabs/spindleStartUp_checkAccount_r49");
    FIELDS(txtDesc)
    BUTTONS(OnClickNewPlayer, OnClickTryAgain, OnClickClose)
}

std::string LoginAccountNotFound_R49::GetShownText() const { return txtDesc ? ZQXLocalization::Get(txtDesc->GetText()) : ""; }

Routine LoginAccountNotFound_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    m_isNewPlayer = info && info->TryGet<bool>("isNewPlayer");
    DestroyScreen(ClassOf<CheckLoginManager_R49>());
    Report("load", {.screenId = kShortName,
                       .previousScreenId = "Pop_Login",
                       .previousScreenName = "PopupLogin",
                       .previousScreenCategory = "login",
                       .interactionObjectCategory = "display"});
    co_await UIScreen::PushRoutine(info);
}

void LoginAccountNotFound_R49::OnClickNewPlayer()
{
    DestroyScreen(ClassOf<CheckNewPlayerManager_R49>());
    BeginAsNewPlayer(m_isNewPlayer, /*reportsUI=*/false);
    ReportTap("new_player_button");
    Close();
}

void LoginAccountNotFound_R49::OnClickTryAgain()
{
    OpenChooser();
    ReportTap("try_again_button");
}
