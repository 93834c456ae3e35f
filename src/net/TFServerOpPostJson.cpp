#include "net/TFServerOpPostJson.h"

#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Worker.h"
#include "engine/net/HttpStatus.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "net/SpindleNetworkManager.h"
#include "ui/popups/SimplePopupController.h"

static constexpr int kMostAttempts = 3; // of a purchase: a server that fails at it each time must not hold the player for ever

TFServerOpPostJson::TFServerOpPostJson(std::string url, Value payload, TFServer::JsonResponseHandler handler, TimeoutOverride onTimeout)
    : TFServerOpBase(std::move(url)),
      payload(std::move(payload)),
      m_id(Random::Guid()),
      m_handler(std::move(handler)),
      m_onTimeout(onTimeout)
{
}

// Text that is no JSON counts as an empty reply; JSON that is no object is a fault of the server.
static std::optional<Value> ReadJsonReply(const std::string& text)
{
    const Value reply = Json::Parse(text);
    if (!reply.IsMap() && !reply.IsNull()) return std::nullopt;
    return reply;
}

static std::optional<Value> ReadFlexReply(const std::string& bytes)
{
    try {
        return Value(SpindleLoadingUtils::FlexToDict(bytes));
    } catch (const ValueError&) {
        return std::nullopt;
    }
}

// What a server answers in place of the books may be text or JSON. The caller learns of it by the status.
static std::optional<Value> ReadFlexOrError(const std::string& bytes)
{
    if (std::optional<Value> reply = ReadFlexReply(bytes)) return reply;
    const Value error = Json::Parse(bytes);
    return error.IsMap() ? error : Value();
}

Task<> TFServerOpPostJson::Send()
{
    const int session = ICMultiplayer::Session();
    std::optional<std::string> json;
    if (useJsonString) json = Json::Write(payload);

    Ptr<SpindleResponseData> reply;
    bool wasSent = false;
    try {
        using Network = SpindleNetworkManager;
        const Network::WhoTells whoTells = m_onTimeout || isPurchase ? Network::WhoTells::Caller : Network::WhoTells::Network;
        reply = co_await Network::Instance()->SendRequest(url, Network::Method::Post, payload, {{"X-Request-Id", m_id}}, json, whoTells);
    } catch (const NoReply& lost) {
        wasSent = lost.wasSent;
    }
    if (session != ICMultiplayer::Session()) co_return; // the game was reloaded meanwhile
    if (!reply) co_return OnNoReply(wasSent);

    const bool isFine = reply->StatusCode == int(HttpStatus::OK);
    const auto read = !UseFlexBuffer ? ReadJsonReply : isFine ? ReadFlexReply : ReadFlexOrError;
    const std::optional<Value> data = co_await RunOnPool([reply, read] { return read(reply->Data); });
    if (session != ICMultiplayer::Session()) co_return;
    // The sign-in page of a hotel's network, for example. To the player who waits, an empty reply would be a dead button.
    const bool isForeign = isFine && data && data->IsNull();
    if (isForeign && ICMultiplayer::IsPlayerWaitingFor(*this)) co_return OnNoReply(false);
    if (data) GetResponseHandler(m_handler)(*data, reply->StatusCode);
    else OnUnreadable(reply->StatusCode);
}

void TFServerOpPostJson::OnNoReply(bool wasSent)
{
    m_wasSent |= wasSent; // also when a later attempt finds no connection
    const bool isUnsettled = isPurchase && m_wasSent;
    if (m_onTimeout || (isUnsettled && ++m_losses < kMostAttempts)) {
        if (ICMultiplayer::IsBlockedBy(*this)) ICMultiplayer::HideRingOfBlock(); // the block stays until the player has decided
        return OnTimeoutErrorOverride();
    }
    const bool isPlayerWaiting = ICMultiplayer::IsPlayerWaitingFor(*this);
    if (ICMultiplayer::IsBlockedBy(*this) || !(UseWebClient || UseFlexBuffer)) ICMultiplayer::ForceEndBlockOf(*this);
    Lose(m_wasSent);
    if (isUnsettled) return SpindleNetworkManager::ShouldShowConnectErrorPopup(); // a new start tells what has become of it
    if (!isPlayerWaiting || !SimplePopupController::HasInstance()) return;
    SimplePopupController& popup = *SimplePopupController::Instance();
    if (popup.GetPopupPriority() == SimplePopupController::PopupPriority::None)
        popup.ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT"));
}

void TFServerOpPostJson::OnUnreadable(int status)
{
    if (status == int(HttpStatus::Unauthorized) && ICDisconnectIndicator::CanBeShown()) {
        ICDisconnectIndicator::Instance()->ShowUnauthorized(); // the session is over, whatever the body says
    } else if (SimplePopupController::HasInstance() && !SimplePopupController::Instance()->IsShowing()) {
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!SERVER_ERROR"),
            ZQXLocalization::Fill("!!SERVER_RESPONSE", NameOf(HttpStatus(status))), [] { SpindleStartUpScene::Instance()->ReloadGame(); });
    }
    if (ICMultiplayer::IsBlockedBy(*this)) ICMultiplayer::ForceEndBlockOf(*this);
    Lose(true);
}

void TFServerOpPostJson::OnTimeoutErrorOverride()
{
    if (m_onTimeout) m_onTimeout(Self(this), m_wasSent);
    else Multiplayer::OnTimeoutErrorOverride_ConnectionErrorWithRetry(Self(this), true);
}
