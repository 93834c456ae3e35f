#include "app/assets/LKAssetBundleDownloaderUI.h"

#include "app/assets/LKAssetBundleDownloaderBackground.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(LKAssetBundleDownloaderUI)
{
    TEMPLATE("Prefabs/UI_AssetBundleDownloader");
    FIELDS(messageLabel, showLoadingTween, hideLoadingTween, progressBar, progressBarFill)
}

void LKAssetBundleDownloaderUI::OnFirstFrame()
{
    bg = LKAssetBundleDownloaderBackground::Instance();
    if (messageLabel) origMessageLabelText = messageLabel->GetText();
}

void LKAssetBundleDownloaderUI::UpdateMessage()
{
    std::string message;
    float progress = -1;
    bool isBusy = false;
    if (getProgressCallback) {
        isBusy = getProgressCallback(message, progress);
    } else if (ZQXAssetBundleManager::HasInstance() && ZQXAssetBundleManager::Instance()->IsBusy()) {
        message = origMessageLabelText;
        progress = ZQXAssetBundleManager::Instance()->GetLoadProgress(false, false);
        isBusy = true;
    }

    const bool showsBar = progress > 0 && !ForceHideProgressBar && disableProgressBarCount < 1;
    const bool showsLabel = showsBar && !messageLabelsHidden;
    if (messageLabel) messageLabel->GetObject().SetActive(showsLabel);
    if (messageLabel && showsLabel) {
        const size_t lastBreak = message.rfind('\n');
        messageLabel->SetText(lastBreak == message.npos ? ZQXLocalization::Get("!!R36_LOADING") : message.substr(lastBreak + 1));
    }
    ShowBusyIcon(isBusy && !forceHideBusy);
    if (progressBar) progressBar->SetActive(showsBar);
    if (progressBarFill && showsBar) progressBarFill->SetFillAmount(progress);
}

void LKAssetBundleDownloaderUI::HideMessageLabel(bool hide)
{
    messageLabelsHidden = hide;
    UpdateMessage();
}

void LKAssetBundleDownloaderUI::DisableProgressBar(bool disable)
{
    disableProgressBarCount = std::max(0, disableProgressBarCount + (disable ? 1 : -1));
}

void LKAssetBundleDownloaderUI::ShowBusyIcon(bool show)
{
    if (std::exchange(busyIconShown, show) == show) return;
    if (const Ref<UITweenController>& tween = show ? showLoadingTween : hideLoadingTween) tween->Play();
}

bool LKAssetBundleDownloaderUI::IsReadyToDownload() const { return !bg || bg->ready; }

void LKAssetBundleDownloaderUI::DestroyUI()
{
    if (bg) DestroyNow(&bg->GetObject());
    DestroyNow(&GetObject());
}
