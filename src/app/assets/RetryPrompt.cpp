#include "app/assets/RetryPrompt.h"

#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Device.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/BackButtonManager.h"

DESCRIBE(RetryPrompt) { HOLDS(alertRetryCallbackStack) }

std::string RetryPrompt::Title(DownloadTrouble trouble, std::string_view code)
{
    const std::string title = ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_TITLE");
    return trouble == DownloadTrouble::Network && !code.empty() ? title + " (" + std::string(code) + ")" : title;
}

std::string RetryPrompt::Body(DownloadTrouble trouble)
{
    if (trouble == DownloadTrouble::DiskFull)
        return ZQXLocalization::Fill("!!ERROR_LOADING_ASSETS_BODY_NO_SPACE", ZQXAssetBundleManager::MinimumDiskSpace);
    if (trouble == DownloadTrouble::DiskRefuses) return ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_BODY_READ_ONLY");
    return ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_BODY");
}

Routine RetryPrompt::WaitWhilePopupShows()
{
    co_await Until([] {
        const Ref<SimplePopupController> popups = SimplePopupController::Instance();
        return !popups || popups->GetPopupPriority() == SimplePopupController::PopupPriority::None;
    });
}

void RetryPrompt::Show(const std::string& title, const std::string& body, Callback<> retry, const std::string& button)
{
    if (!SimplePopupController::Instance() && !simplePopupObject)
        if (const Ref<SceneObject> source = ZQXResourceManager::LoadTemplate(simplePopupTemplateName))
            simplePopupObject = Instantiate(source);

    if (const Ref<SimplePopupController> popups = SimplePopupController::Instance()) {
        const bool ignoresBackButton = !BackButtonManager::HasInstance();
        popups->ShowMessage(title, body, std::move(retry), button, SimplePopupController::PopupPriority::Normal, ignoresBackButton);
        return;
    }
    alertRetryCallbackStack.Insert(0, std::move(retry));
    Device::ShowAlert(title, body, {button});
}

// Retrying at once would flood the server for as long as the failure lasts.
void RetryPrompt::RetryQuietly(Callback<> retry) { StartRoutine(RetryLater(std::move(retry))); }

Routine RetryPrompt::RetryLater(Callback<> retry)
{
    co_await RealSeconds(kQuietRetry);
    retry();
}

void RetryPrompt::AlertCancelledEvent()
{
    if (alertRetryCallbackStack.empty()) return;
    const Callback<> retry = alertRetryCallbackStack.front();
    alertRetryCallbackStack.RemoveAt(0);
    retry();
}

// The system closes its alerts without a word when the game goes to the background.
void RetryPrompt::OnAppFocus(bool focused)
{
    if (!focused) return;
    for (const Callback<>& retry : std::exchange(alertRetryCallbackStack, {})) retry();
}

void RetryPrompt::OnEnabled()
{
    Follow(this, Device::onAlertButton, &RetryPrompt::AlertButtonClickedEvent);
    Follow(this, Device::onAlertCancelled, &RetryPrompt::AlertCancelledEvent);
}
