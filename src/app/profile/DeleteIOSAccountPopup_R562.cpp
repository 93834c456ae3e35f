#include "app/profile/DeleteIOSAccountPopup_R562.h"

#include "app/signin/AppleSignInManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "data/MiscParams.h"
#include "ui/popups/WebPage.h"

DESCRIBE(DeleteIOSAccountPopup_R562)
{
    TEMPLATE("Prefabs/frontEnd_delete_ios_account_r562");
    OPERATIONS(OnClickDelete, CloseScreen)
}

void DeleteIOSAccountPopup_R562::OnClickDelete()
{
    CloseScreen();
    if (const Ref<AppleSignInManager> apple = AppleSignInManager::FindInstance(); apple && apple->IsLoggedIn()) {
        const std::string user = apple->AppleUserId(), token = apple->AppleTokenId();
        if (!user.empty() && !token.empty()) SpindleSessionManager::Instance()->RequestDeleteAppleAccount(user, token);
    }
    ShowWebPage(MiscParams::Instance().IOSAccountDeletionURL);
}
