#include "app/assets/DownloadPromptManager_R33.h"

#include "app/assets/DownloadProgress.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Reset.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "net/SpindleNetworkManager.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(DownloadPromptManagerR33Loader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

DESCRIBE(DownloadPromptManager_R33)
{
    TEMPLATE("Prefabs/DownloadPromptManager_R33");
    FIELDS(mainContent, backgroundFade, showTween, hideTween, desscription, neverShowAgainPanel)
    BUTTONS(OnClickQuitButton, OnClickContinueButton)
    OPERATIONS(SetNeverShowAgainStatus)
}

static const OnReload s_reset([] {
    DownloadPromptManager_R33::onClickQuitButton.Clear();
    DownloadPromptManager_R33::onClickContinueButton.Clear();
});

Ref<DownloadPromptManager_R33> DownloadPromptManager_R33::Instance() { return DownloadPromptManagerR33Loader::Find(); }

bool DownloadPromptManager_R33::GetNeverShowAgainStatus() { return Preferences::GetInt(NEVER_SHOW_AGAIN_STATUS) == 1; }

void DownloadPromptManager_R33::SaveNeverShowAgainStatus(bool never)
{
    Preferences::SetInt(NEVER_SHOW_AGAIN_STATUS, never ? 1 : 0);
    TFUtils::SavePlayerPrefs();
}

bool DownloadPromptManager_R33::IsShowPopup(int64_t bytes)
{
    const MiscParams& params = MiscParams::Instance();
    const bool isOnForPlatform = TFUtils::GetIOSInt() > 0 ? params.PromptIOSEnable : params.PromptAndroidEnable;
    if (!params.PromptShowR43 || !isOnForPlatform) return false;
    if (params.PromptNerverShowAgainEnable && GetNeverShowAgainStatus()) return false;
    if (DownloadProgress::ConvertToMB(bytes) < params.PromptDataSizeThreshold) return false;
    const Reachability network = SpindleNetworkManager::Instance()->currentNetworkReachability;
    return (network == Reachability::Mobile && params.PromptCellularEnable) ||
           (network == Reachability::LocalNetwork && params.PromptWifiEnable);
}

void DownloadPromptManager_R33::SetShown(bool shown)
{
    backgroundFade->SetActive(shown);
    mainContent->SetActive(shown);
}

void DownloadPromptManager_R33::ShowPopup(int64_t bytes)
{
    neverShowAgainPanel->SetActive(MiscParams::Instance().PromptNerverShowAgainEnable);
    desscription->SetText(ZQXLocalization::Fill("!!R33_ASSET_DL_POPUP_BODY", DownloadProgress::ToMB(bytes)));
    if (LoadingAnimPanelController::HasInstance()) LoadingAnimPanelController::Instance()->ShowAnimPanel();
    SetShown(true);
    showTween->Play();
    isPromptPopupShowing = true;
}

void DownloadPromptManager_R33::HidePopup(Callback<> done)
{
    isPromptPopupShowing = false;
    hideTween->PlayWithCallback(Bind(this, [done](DownloadPromptManager_R33& self) {
        self.SetShown(false);
        done();
    }));
}

void DownloadPromptManager_R33::OnClickQuitButton()
{
    if (isPromptPopupShowing) HidePopup(onClickQuitButton);
}

void DownloadPromptManager_R33::OnClickContinueButton()
{
    if (!isPromptPopupShowing) return;
    if (MiscParams::Instance().PromptNerverShowAgainEnable) SaveNeverShowAgainStatus(isNeverShowAgain);
    HidePopup(onClickContinueButton);
}
