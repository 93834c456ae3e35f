#include "app/startup/ICDisconnectIndicator.h"

#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/net/HttpStatus.h"
#include "engine/system/App.h"
#include "net/NetworkReports.h"
#include "net/TFServerOp.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ICDisconnectIndicator) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

using Priority = SimplePopupController::PopupPriority;

bool ICDisconnectIndicator::CanBeShown() { return HasInstance() && SimplePopupController::HasInstance(); }

// A screen that waits for the server would keep the question from hearing any finger.
static void LetPlayerAnswer()
{
    if (UIManager::HasInstance()) UIManager::Instance()->isScreenBusy = false;
}

void ICDisconnectIndicator::Show(const Ptr<TFServerOp>& operation, Callback<> retry)
{
    if (isShowing) return;
    const int status = operation->Status();
    if (status == 401) return ShowUnauthorized(ZQXHttpHealthMonitor::IsElsewhere());
    ZQXHttpHealthMonitor::Disable();
    const bool isTimeout = status == 408;
    if (isTimeout && operation->HasTimeoutOverride()) return operation->OnTimeoutErrorOverride();

    const std::string name = NameOf(HttpStatus(status)), answer = operation->Response();
    const std::string title = ZQXLocalization::Get(isTimeout ? "!!WARNING_CONNECTIONERROR" : "!!SERVER_ERROR");
    const std::string body = isTimeout ? ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT")
                                       : ZQXLocalization::Fill("!!SERVER_RESPONSE", name + "\n" + answer);
    isShowing = true;
    LetPlayerAnswer();
    LKAnalyticsManager::TrackErrorNotification("server_disconnected", std::to_string(status), "server_disconnected", answer + " - " + name);
    if (!SimplePopupController::HasInstance()) return;
    const Callback<> onRetry = Bind(this, [retry](ICDisconnectIndicator& self) {
        self.isShowing = false;
        retry();
    });
    SimplePopupController::Instance()->ShowServerErrorMessage(title, body, answer, onRetry, ZQXLocalization::Get("!!BUTTON_RETRY"));
}

void ICDisconnectIndicator::ShowUnauthorized(bool multipleDevices)
{
    if (isShowing) return;
    ZQXHttpHealthMonitor::Disable();
    isShowing = true;
    LetPlayerAnswer();
    if (!SimplePopupController::HasInstance()) return;
    const std::string title = ZQXLocalization::Get(multipleDevices ? "!!MULTI_DEVICE_TITLE" : "!!SERVER_ERROR");
    const std::string body = ZQXLocalization::Get(multipleDevices ? "!!MULTI_DEVICE_TEXT" : "!!SESSION_UNAUTHORIZED_ERROR");
    SimplePopupController::Instance()->ShowPrompt(title, body, Bind(this, &ICDisconnectIndicator::OnPressReload),
        Bind(this, &ICDisconnectIndicator::OnPressQuit), ZQXLocalization::Get("!!BUTTON_OK"), ZQXLocalization::Get("!!BUTTON_QUIT"),
        Priority::Normal);
}

void ICDisconnectIndicator::Hide()
{
    if (SimplePopupController::HasInstance()) SimplePopupController::Instance()->OnClickClose();
}

void ICDisconnectIndicator::OnPressReload()
{
    isShowing = false;
    SpindleStartUpScene::Instance()->ReloadGame();
}

void ICDisconnectIndicator::OnPressQuit()
{
    isShowing = false;
    App::Quit();
}

void ICDisconnectIndicator::OnFrame()
{
    // Hands and masks of a tutorial would lie over the question.
    if (isShowing && SimplePopupController::HasInstance()) SimplePopupController::Instance()->RemoveTutorialObjects();
}
