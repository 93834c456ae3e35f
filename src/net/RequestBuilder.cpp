#include "net/RequestBuilder.h"

#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/net/HttpStatus.h"
#include "net/ICMultiplayer.h"
#include "net/NetworkReports.h"
#include "net/SpindleNetworkManager.h"
#include "net/SQSettings.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

std::string Multiplayer::JsonText(const Value& value) { return Json::Write(value); }

UnsentRequest Multiplayer::PostTo(
    std::string_view path, const PayloadFields& fields, TFServer::JsonResponseHandler handler, const RequestOptions& options)
{
    const Value payload = ValueMap();
    for (const PayloadField& field : fields)
        if (field.isSent) payload.Set(field.key, field.value);
    const std::string purchase = options.isPurchase ? std::string(path) + Json::Write(payload) : "";
    payload.Set("signature", SpindleNetworkManager::Instance()->SignDictionary(payload));
    for (const PayloadField& field : options.unsignedFields)
        if (field.isSent) payload.Set(field.key, field.value);

    const std::string& server = options.feudServer ? SQSettings::FF_SERVER_URL() : SQSettings::SERVER_URL();
    const auto operation = New<TFServerOpPostJson>(server + std::string(path), payload, std::move(handler), options.onTimeout);
    operation->useJsonString = options.jsonBody;
    operation->UseFlexBuffer = options.flexBuffers;
    operation->UseWebClient = options.isMereNote;
    operation->isPurchase = options.isPurchase;
    operation->purchase = purchase;
    operation->answer = options.answer;
    return operation;
}

UnsentRequest Multiplayer::Post(std::string_view path, const PayloadFields& fields, MessageCallback callback, const RequestOptions& options)
{
    const UnsentRequest operation = PostTo(path, fields, GetMessageHandler(callback), options);
    operation->callback = std::move(callback);
    return operation;
}

void Multiplayer::ExecuteWithBlocking(const Ptr<TFServerOp>& op, Function<bool, ICMPMessageType> unblockUiCallback)
{
    if (op->answer == ICMPMessageType{}) LogError("The player waits for the answer of a request that names none.");
    ExecuteWithBlocking(op->answer, op, std::move(unblockUiCallback));
}

void Multiplayer::ExecuteWithBlocking(
    ICMPMessageType messType, const Ptr<TFServerOp>& op, Function<bool, ICMPMessageType> unblockUiCallback)
{
    if (ICMultiplayer::IsAwaited(*op)) return op->Forget();
    ICMultiplayer::Instance()->BlockTillMessage(messType, std::move(unblockUiCallback), op, true);
    op->Execute();
}

// A reply is {"data": [messages], "success": true}; what the server refuses may come as "error" instead.
TFServer::JsonResponseHandler Multiplayer::GetMessageHandler(MessageCallback callback)
{
    return [callback = std::move(callback)](const Value& reply, int status) {
        const auto find = [&reply](const char* key) { return reply.IsMap() ? reply.Find(key) : nullptr; };
        const Value* verdict = find("success");
        const bool hasVerdict = verdict && verdict->GetKind() == Value::Kind::Bool;
        bool success = hasVerdict && verdict->Bool();

        const Value* found = find("data") ? find("data") : find("error");
        if (!found) return ICMultiplayer::AddMultiplayerCallback(callback, {}, success);
        if (found->IsText() && found->Text() == "success") return ICMultiplayer::AddMultiplayerCallback(callback, {}, true);
        const bool isList = found->IsNull() || found->IsList();
        if (!isList || (status == 200 && !hasVerdict))
            LogError("server response data was not in expected format, should be object list: " + Json::Write(*found).substr(0, 200));
        if (status != 200) success = false;
        ICMultiplayer::AddMultiplayerCallback(callback, isList ? *found : Value(), success);
    };
}

// ---- Requests without an answer

namespace {
struct TimeoutPopup {
    const char *title, *body, *button;
    bool reloads; // else it sends the request again
};
} // namespace

static void Show(const TimeoutPopup& popup, const Ptr<TFServerOp>& operation, bool sendAnalytics)
{
    if (popup.reloads && ICMultiplayer::HasInstance()) ICMultiplayer::Instance()->ForceEndBlockTillMessage(false);
    if (ICDisconnectIndicator::HasInstance()) ICDisconnectIndicator::Instance()->SetShowing(true); // it shows none of its own meanwhile
    if (UIManager::HasInstance()) UIManager::Instance()->isScreenBusy = false;
    if (sendAnalytics) {
        const int status = operation->Status();
        LKAnalyticsManager::TrackErrorNotification("server_disconnected", std::to_string(status), "server_disconnected",
            operation->Response() + " - " + NameOf(HttpStatus(status)));
    }
    if (!SimplePopupController::HasInstance()) return;
    const auto press = [operation, reloads = popup.reloads] {
        if (ICDisconnectIndicator::HasInstance()) ICDisconnectIndicator::Instance()->SetShowing(false);
        if (!reloads) return ICMultiplayer::Retry(operation);
        SceneFlowManager::ReturnToMapAfterReload();
        if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ReloadGame();
    };
    SimplePopupController::Instance()->ShowServerErrorMessage(ZQXLocalization::Get(popup.title), ZQXLocalization::Get(popup.body),
        operation->Response(), press, ZQXLocalization::Get(popup.button));
}

void Multiplayer::OnTimeoutErrorOverride_ReloadGame(const Ptr<TFServerOp>& operation, bool sendAnalytics)
{
    Show({"!!R48_MATCHENDERROR_TIMEOUT_SUCCESS_TITLE", "!!R48_MATCHENDERROR_TIMEOUT_SUCCESS_DESC",
             "!!R48_MATCHENDERROR_TIMEOUT_SUCCESS_BUTTON", true},
        operation, sendAnalytics);
}

void Multiplayer::OnTimeoutErrorOverride_ConnectionErrorWithReloadGame(const Ptr<TFServerOp>& operation, bool sendAnalytics)
{
    Show({"!!R48_MATCHENDERROR_TIMEOUTRECONNECT_TITLE", "!!R48_MATCHENDERROR_TIMEOUTRECONNECT_DESC",
             "!!R48_MATCHENDERROR_TIMEOUTRECONNECT_BUTTON", true},
        operation, sendAnalytics);
}

void Multiplayer::OnTimeoutErrorOverride_ConnectionErrorWithRetry(const Ptr<TFServerOp>& operation, bool sendAnalytics)
{
    Show({"!!WARNING_CONNECTIONERROR", "!!SERVER_RESPONSE_REQUEST_TIMEOUT", "!!BUTTON_RETRY", false}, operation, sendAnalytics);
}

static auto* PopupFor(bool wasSent)
{
    using namespace Multiplayer;
    if (wasSent) return OnTimeoutErrorOverride_ReloadGame; // its result is waiting on the server
    return SpindleNetworkManager::IsOnline() ? OnTimeoutErrorOverride_ConnectionErrorWithRetry
                                             : OnTimeoutErrorOverride_ConnectionErrorWithReloadGame;
}

void Multiplayer::OnTimeoutErrorOverride_PvE(const Ptr<TFServerOp>& operation, bool wasSent) { PopupFor(wasSent)(operation, true); }
void Multiplayer::OnTimeoutErrorOverride_PvP(const Ptr<TFServerOp>& operation, bool wasSent) { PopupFor(wasSent)(operation, false); }
