#include "superstars/shards/ShardConversionPopupController.h"

#include "core/ZQXLocalization.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/shards/ShardConvertTabController.h"
#include "superstars/shards/ShardsSeekingController_R56.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(ShardConversionPopupController)
{
    TEMPLATE("Prefabs/shards_conversion_popup_r56");
    FIELDS(shardsSeekingTab, shardConvertTab, tabs)
    BUTTONS(OnClickConvertTab, OnClickFoundInTab)
}

Routine ShardConversionPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    shouldEvo = false;
    isOpenFromTut = info && info->TryGet<bool>(Tutorial_Key);
    if (const auto wrestler = info ? info->TryGet<Ptr<WrestlerItem>>(SS_Key) : nullptr) {
        mCurrentWrestler = wrestler;
        shardConvertTab->Populate(mCurrentWrestler, this);
    }
    const int first = mCurrentWrestler && ShardConvertTabController::GiversFor(*mCurrentWrestler).empty(); // nobody can give any
    tabs->SetDefaultOnTab(first);
    tabs->OnClickTab(first, /*suppressEvent=*/true);
    if (first == 0) OnClickConvertTab();
    else OnClickFoundInTab();
    co_await UIScreen::PushRoutine(info);
}

void ShardConversionPopupController::OnClickConvertTab()
{
    Switch(shardsSeekingTab, false);
    Switch(shardConvertTab, true);
}
void ShardConversionPopupController::OnClickFoundInTab()
{
    Switch(shardConvertTab, false);
    Switch(shardsSeekingTab, true);
    shardsSeekingTab->Populate(mCurrentWrestler, shardConvertTab);
}

void ShardConversionPopupController::OnFocus()
{
    if (shardsSeekingTab->GetObject().IsActive()) shardsSeekingTab->OnFocus();
    else shardConvertTab->UpdateShardConvertAmountUI();
    UIScreen::OnFocus();
}
void ShardConversionPopupController::OnLostFocus()
{
    if (shardsSeekingTab->GetObject().IsActive()) shardsSeekingTab->OnLostFocus();
    UIScreen::OnLostFocus();
}

// ---- Going

void ShardConversionPopupController::CloseScreen()
{
    if (shardConvertTab->Picks().IsEmpty()) return CloseNow();
    const auto text = [](const char* key) { return ZQXLocalization::Get(key); };
    SimplePopupController::Instance()->ShowPrompt(text("!!R56_DISCARD_POPUP_TITLE"), text("!!R56_DISCARD_POPUP_MESSAGE"),
        Bind(this, &ShardConversionPopupController::CloseNow), nullptr, text("!!R56_BUTTON_DISCARD"), text("!!NO"));
}
void ShardConversionPopupController::CloseNow()
{
    shardsSeekingTab->CloseScreen();
    UIScreen::CloseScreen();
}

void ShardConversionPopupController::BeginEvo(Map<std::string, int> byID, Map<Ptr<WrestlerItem>, int> bySuperstar)
{
    shardConvertData = std::move(byID);
    tempConvertData = std::move(bySuperstar);
    shouldEvo = true;
    CloseNow();
}

Routine ShardConversionPopupController::PopRoutine()
{
    co_await shardsSeekingTab->PopRoutine();
    const Ref<RosterSuperstarHubController> hub = UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>();
    if (const Ref<RosterSuperstarDetailsController> details = hub ? hub->rosterDetailTab() : nullptr;
        std::exchange(shouldEvo, false) && details)
        details->EvoWrestlerFromConversionPopup(mCurrentWrestler, std::exchange(shardConvertData, {}), std::exchange(tempConvertData, {}));
    co_await UIScreen::PopRoutine();
}
