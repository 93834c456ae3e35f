#include "app/startup/StartUpPopups.h"

#include "app/assets/ZQXAssetBundleManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/net/HttpStatus.h"
#include "engine/system/Files.h"
#include "engine/ui/Text.h"
#include "net/SpindleNetworkManager.h"
#include "ui/popups/SimplePopupController.h"

using Priority = SimplePopupController::PopupPriority;

void ThrowIfRefused(int status)
{
    if (HttpStatus(status) == HttpStatus::Unauthorized) throw SessionEnded("the server does not know this session");
    if (HttpStatus(status) == HttpStatus::Forbidden)
        throw SettingsError("server_settings.json: the server refuses the game with this \"client_key\"");
}

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }
static Callback<> Reload() { return Bind(SpindleStartUpScene::Instance().get(), &SpindleStartUpScene::ReloadGame); }

static void Show(const std::string& title, const std::string& body, Callback<> action, const char* button, Priority priority)
{
    if (const Ref<SimplePopupController> popups = SimplePopupController::Instance())
        popups->ShowMessage(title, body, std::move(action), Localized(button), priority);
}

void StartUpPopups::AskForConnection(Callback<> retry)
{
    Show(Localized("!!WARNING_CONNECTIONERROR"), Localized("!!WARNING_CONNECTIONERROR_DESC"), std::move(retry), "!!BUTTON_RETRY",
        Priority::Normal);
}

void StartUpPopups::AnnounceReload(const char* titleKey, const char* bodyKey)
{
    if (const Ref<SimplePopupController> popups = SimplePopupController::Instance())
        popups->ShowMessageWithCallback(Localized(titleKey), Localized(bodyKey), Reload());
}

void StartUpPopups::ShowServerStatus(int status)
{
    const std::string body = Format(Localized("!!SERVER_RESPONSE"), NameOf(HttpStatus(status)));
    Show(Localized("!!SERVER_ERROR"), body, Reload(), "!!BUTTON_OK", Priority::Normal);
}

void StartUpPopups::OfferReload(const std::string& title, const std::string& body)
{
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    if (popups && popups->GetPopupPriority() < Priority::ServerError) Show(title, body, Reload(), "!!BUTTON_RETRY", Priority::ServerError);
}

void StartUpPopups::OfferReconnect(const char* bodyKey) { OfferReload(Localized("!!WARNING_CONNECTIONERROR"), Localized(bodyKey)); }

// A read-only folder makes steps fail in many ways, so it is tested for directly.
static bool CanWrite()
{
    try {
        const std::string file = SpindleLoadingUtils::GetPersistentAssetPath() + "/trial";
        Files::Write(file, "trial");
        Files::Delete(file);
        return true;
    } catch (const FileError&) {
        return false;
    }
}

void StartUpPopups::OfferReload(const std::exception& cause)
{
    if (dynamic_cast<const SettingsError*>(&cause)) {
        const std::string body = Format(Localized("!!START_SETTINGS_BODY"), Text::Literal(cause.what()));
        OfferReload(Localized("!!START_SETTINGS_TITLE"), body);
    } else if (dynamic_cast<const DiskFull*>(&cause) || ZQXAssetBundleManager::IsDiskSpaceFull()) {
        const std::string body = Format(Localized("!!ERROR_LOADING_ASSETS_BODY_NO_SPACE"), ZQXAssetBundleManager::MinimumDiskSpace);
        OfferReload(Localized("!!ERROR_LOADING_ASSETS_TITLE"), body);
    } else if (dynamic_cast<const FileError*>(&cause) || !CanWrite()) {
        const std::string body = Format(Localized("!!START_READ_ONLY_BODY"), Text::Literal(Files::PersistentFolder()));
        OfferReload(Localized("!!START_READ_ONLY_TITLE"), body);
    } else if (dynamic_cast<const SessionEnded*>(&cause)) {
        OfferReload(Localized("!!SERVER_ERROR"), Localized("!!SESSION_UNAUTHORIZED_ERROR"));
    } else if (dynamic_cast<const NoReply*>(&cause)) {
        OfferReconnect("!!SERVER_RESPONSE_REQUEST_TIMEOUT");
    } else {
        OfferReload(Localized("!!SERVER_ERROR"), Localized("!!START_BAD_ANSWER"));
    }
}
