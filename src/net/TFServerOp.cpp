#include "net/TFServerOp.h"

#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Post.h"
#include "engine/core/readers/FlexBuffers.h"
#include "engine/core/Worker.h"
#include "engine/net/HttpStatus.h"
#include "net/ICMultiplayer.h"
#include "net/SpindleNetworkManager.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "ui/SimplePopupController.h"

// Nobody can execute it any more, so nobody will hear of a reply.
TFServerOp::~TFServerOp()
{
    if (m_lost) Post([lost = m_lost] { lost(false); });
}

void TFServerOp::Lose(bool wasSent)
{
    Guarded("a request without reply", [&] { std::exchange(m_lost, nullptr)(wasSent); });
}

TFServerOpPostJson::TFServerOpPostJson(
    std::string url, Value payload, ReplyHandler handler, TimeoutOverride onTimeout, Body body, Answer answer)
    : url(std::move(url)),
      payload(std::move(payload)),
      m_handler(std::move(handler)),
      m_onTimeout(onTimeout),
      m_body(body),
      m_answer(answer)
{
}

void TFServerOpPostJson::Execute()
{
    completed = false;
    numTries++;
    response.clear();
    Send();
}

struct ParsedReply {
    Value data;
    bool isReadable = true;
};

// Text that is no JSON counts as an empty reply; JSON that is no object is a fault of the server.
static ParsedReply Parse(const std::string& bytes, TFServerOpPostJson::Answer answer)
{
    ParsedReply reply;
    try {
        if (answer == TFServerOpPostJson::Answer::FlexBuffers) reply.data = ReadFlexBuffers(bytes);
        else if (!Json::TryParse(bytes, reply.data)) return {};
    } catch (const ValueError&) {
        reply.isReadable = false;
    }
    if (!reply.data.IsMap()) reply.isReadable = reply.data.IsNull() && answer == TFServerOpPostJson::Answer::Json;
    return reply;
}

Task<> TFServerOpPostJson::Send()
{
    const int session = ICMultiplayer::Session();
    std::optional<std::string> json;
    if (m_body == Body::Json) json = Json::Write(payload);

    Ptr<SpindleResponseData> reply;
    bool wasSent = false;
    try {
        reply = co_await SpindleNetworkManager::Instance()->SendRequest(url, SpindleNetworkManager::Method::Post, payload, {}, json);
    } catch (const NoReply& lost) {
        wasSent = lost.wasSent;
    }
    if (session != ICMultiplayer::Session()) co_return; // of a game that was left for another one
    if (!reply) {
        OnNoReply(wasSent);
        co_return;
    }
    const ParsedReply parsed = co_await RunOnPool([reply, answer = m_answer] { return Parse(reply->Data, answer); });
    if (session != ICMultiplayer::Session()) co_return;
    if (!parsed.isReadable) {
        OnUnreadable(reply->StatusCode);
        co_return;
    }
    ZQXHttpHealthMonitor::UpdateStatus(reply->StatusCode);
    ICMultiplayer::AddResponseCallback(
        Bind(this, [data = parsed.data, status = reply->StatusCode](TFServerOpPostJson& self) { self.Deliver(data, status); }));
}

void TFServerOpPostJson::OnNoReply(bool wasSent)
{
    m_wasSent = wasSent;
    if (m_onTimeout && ICMultiplayer::IsBlockedBy(*this)) {
        ICMultiplayer::HideRingOfBlock(); // the block stays until the player has decided
        OnTimeoutErrorOverride();
        return;
    }
    const bool isPlayerWaiting = ICMultiplayer::IsBlockedBy(*this);
    ICMultiplayer::ForceEndBlockOf(*this);
    Lose(wasSent);
    if (!isPlayerWaiting || !SimplePopupController::HasInstance()) return;
    SimplePopupController& popup = *SimplePopupController::Instance();
    if (popup.GetPopupPriority() == SimplePopupController::PopupPriority::None)
        popup.ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT"));
}

void TFServerOpPostJson::OnUnreadable(int status)
{
    const bool isChecking = SimplePopupController::HasInstance() && SimplePopupController::Instance()->IsShowing();
    if (SimplePopupController::HasInstance() && !isChecking) {
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!SERVER_ERROR"),
            Format(ZQXLocalization::Get("!!SERVER_RESPONSE"), NameOf(HttpStatus(status))),
            [] { SpindleStartUpScene::Instance()->ReloadGame(); });
    }
    ICMultiplayer::ForceEndBlockOf(*this);
    Lose(true);
}

void TFServerOpPostJson::Deliver(const Value& data, int status)
{
    statusCode = status;
    completed = true;
    response.clear();
    for (const char* key : {"data", "error"}) {
        const Value* text = data.IsMap() ? data.Find(key) : nullptr;
        if (!text) continue;
        response = text->IsList() ? "List" : text->IsMap() ? "Map" : text->To<std::string>();
        break;
    }
    if (blocking && !Succeeded()) return; // the hub decides between another attempt and telling the player
    m_lost = nullptr;
    m_handler(data, status);
}

void TFServerOpPostJson::OnTimeoutErrorOverride()
{
    if (m_onTimeout) m_onTimeout(Self(this), m_wasSent);
}
