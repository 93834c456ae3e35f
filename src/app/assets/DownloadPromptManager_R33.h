#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/Event.h"

class Text;
class UITweenController;

// Asks the player before a large download. The caller subscribes to both buttons first, and unsubscribes from both in its handlers.
class DownloadPromptManager_R33 : public Component {
    COMPONENT(DownloadPromptManager_R33, Component)
public:
    static constexpr const char* NEVER_SHOW_AGAIN_STATUS = "NEVER_SHOW_AGAIN_STATUS";

    static Ref<DownloadPromptManager_R33> Instance();
    static bool HasInstance() { return bool(Instance()); }

    static bool IsShowPopup(int64_t bytes); // by size, network and the player's wish
    void ShowPopup(int64_t bytes);
    void HidePopup(Callback<> done);

    void OnClickQuitButton();
    void OnClickContinueButton();
    void SetNeverShowAgainStatus(bool never) { isNeverShowAgain = never; }
    static void SaveNeverShowAgainStatus(bool never);
    static bool GetNeverShowAgainStatus();

    Ref<SceneObject> mainContent, backgroundFade, neverShowAgainPanel;
    Ref<UITweenController> showTween, hideTween;
    Ref<Text> desscription;
    bool isNeverShowAgain = false;
    bool isPromptPopupShowing = false;
    static inline Event<> onClickQuitButton, onClickContinueButton; // raised after the prompt has closed

private:
    void SetShown(bool shown);
};

CONTROLLER_LOADER(DownloadPromptManagerR33Loader, DownloadPromptManager_R33, "Prefabs/DownloadPromptManager_R33")
