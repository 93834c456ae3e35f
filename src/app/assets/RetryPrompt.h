#pragma once
#include "app/assets/BundleResult.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// Tells the player of a failed download, with one button to try again: in the game's popup or, when there is none, in a
// system alert. Each downloader adds one to its own object.
class RetryPrompt : public Component {
    COMPONENT(RetryPrompt, Component)
public:
    static constexpr double kQuietRetry = 2; // s before a retry that runs without a popup

    // The code tells which step has failed. Disk errors are shown without one.
    static std::string Title(DownloadTrouble trouble, std::string_view code = "");
    static std::string Body(DownloadTrouble trouble);
    static Routine WaitWhilePopupShows();

    void Show(const std::string& title, const std::string& body, Callback<> retry, const std::string& button);
    void RetryQuietly(Callback<> retry);
    bool IsAlertShowing() const { return !alertRetryCallbackStack.empty(); }

    void OnEnabled() override;
    void OnAppFocus(bool focused) override;

    std::string simplePopupTemplateName = "UI/All/UI_All_SimplePopup"; // for scenes without popups

private:
    Routine RetryLater(Callback<> retry);
    void AlertButtonClickedEvent(std::string) { AlertCancelledEvent(); }
    void AlertCancelledEvent();

    Ref<SceneObject> simplePopupObject;
    List<Callback<>> alertRetryCallbackStack; // the newest first
};
