#pragma once
#include "core/Singleton.h"

class Image;
class LKAssetBundleDownloaderBackground;
class Text;
class UITweenController;

// A message, a bar and a busy animation for the downloads after the start-up. Without a source of progress it follows the
// bundle manager. It is made once in a run, so after a reload Instance() is none.
class LKAssetBundleDownloaderUI : public Singleton<LKAssetBundleDownloaderUI> {
    COMPONENT(LKAssetBundleDownloaderUI, Singleton<LKAssetBundleDownloaderUI>)
public:
    // Fills in the message and the fraction, and returns whether it is busy. The label shows the last line of a message with
    // several lines, and "Loading" in place of a message with one.
    using GetProgressCallback = Function<bool, std::string&, float&>;

    void UpdateMessage();
    void HideMessageLabel(bool hide);
    void DisableProgressBar(bool disable); // the bar shows again when every `true` has had its `false`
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
