#pragma once
#include "core/Singleton.h"

class Image;
class LKAssetBundleDownloaderBackground;
class Text;
class UITweenController;

// A message, a bar and a busy animation for the downloads after the start-up. Without a source of progress it follows the
// bundle manager. There may be none.
class LKAssetBundleDownloaderUI : public Singleton<LKAssetBundleDownloaderUI> {
    COMPONENT(LKAssetBundleDownloaderUI, Singleton<LKAssetBundleDownloaderUI>)
public:
    // Asked for message and fraction; answers whether it is busy. Of several lines the last one is shown.
    using GetProgressCallback = Function<bool, std::string&, float&>;

    void UpdateMessage();
    void HideMessageLabel(bool hide);
    void DisableProgressBar(bool disable); // counted
    void ShowBusyIcon(bool show);
    bool IsReadyToDownload() const;
    void DestroyUI();

    void OnFirstFrame() override;
    void OnFrame() override { UpdateMessage(); }

    Ref<Text> messageLabel;
    Ref<UITweenController> showLoadingTween, hideLoadingTween;
    Ref<SceneObject> progressBar;
    Ref<Image> progressBarFill;
    GetProgressCallback getProgressCallback;
    bool forceHideBusy = false;
    bool ForceHideProgressBar = false;

private:
    Ref<LKAssetBundleDownloaderBackground> bg;
    std::string origMessageLabelText;
    bool busyIconShown = false, messageLabelsHidden = false;
    int disableProgressBarCount = 0;
};
