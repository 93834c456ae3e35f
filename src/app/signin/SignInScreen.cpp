#include "app/signin/SignInScreen.h"

#include "analytics/TrackUIData_R49.h"
#include "app/profile/PlayerReports.h"
#include "app/signin/CheckLoginManager_R49.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/text/ZQXText.h"

DESCRIBE(SignInScreen) {}

void SignInScreen::Report(const char* interaction, TrackUIData_R49 data) const
{
    const Names names = GetNames();
    if (data.screenId.empty()) data.screenId = names.id;
    data.screenName = names.name;
    data.screenType = "pop-up";
    data.category = "login";
    data.subCategory = names.subCategory;
    data.interactionType = interaction;
    data.screenContent = GetShownText();
    data.flowName = "account_recovery";
    LKAnalyticsManager::TrackUI(data, true);
}

void SignInScreen::ReportLoad(const Ptr<ScreenInfo>& info, const char* objectCategory) const
{
    TrackUIData_R49 shown{.interactionObjectCategory = objectCategory};
    shown.ComesFrom(info);
    Report("load", shown);
}

void SignInScreen::ReportTap(const char* button, const char* buttonCategory) const
{
    Report("tap", {.interactionObject = button, .interactionObjectCategory = buttonCategory});
}

void SignInScreen::OpenChooser() const
{
    SpindleStartUpScene::Instance()->IsLoginNewFlow = true;
    const Names names = GetNames();
    const ScreenInfo info{
        {"previous_screen_id", names.id}, {"previous_screen_name", names.name}, {"previous_screen_category", "game_load"}};
    UIManager::Instance()->QueuePush(CheckLoginManager_R49::kShortName, New<ScreenInfo>(info));
}

void SignInScreen::BeginAsNewPlayer(bool isNewAccount, bool reportsUI)
{
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    Preferences::SetText(StartUpKeys::kClickedNewPlayer, "true"); // later starts don't ask again
    start.IsLoginNewFlow = false;
    start.InitBattleConnection();
    if (NewbieModularFTUEController::HasInstance()) NewbieModularFTUEController::Instance()->Populate(reportsUI);
    if (isNewAccount) LKAnalyticsManager::TrackStartingQuantities();
}

void SignInScreen::ShowTerms(const Ref<Text>& label)
{
    if (!label) return;
    if (!label->GetComponent<ZQXTextLockSize>()) label->GetObject().AddComponent<ZQXTextLockSize>();
    label->GetObject().SetActive(true);
    label->SetText(ZQXLocalization::Get("!!R493_TOAST_TERM_OF_SERVICE"));
}

void SignInScreen::DestroyScreen(const ClassInfo& screen)
{
    UIManager& screens = *UIManager::Instance();
    if (const Ref<UIScreen> open = screens.GetScreen(screen)) screens.DestroyScreenImmediate(open);
}
