#include "net/ICMultiplayer.h"

#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleSessionManager.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Reset.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "net/CertificatePinning.h"
#include "net/NetworkReports.h"
#include "net/ZQXHttpHealthMonitor.h"

DESCRIBE(ICMultiplayer)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    HOLDS(m_block)
}

static const float kRetryDelay = 1;      // seconds of game time
static const float kGraceForMessage = 1; // of a request that succeeded without bringing the message

// ---- Handlers

static List<void (*)(ICMultiplayer&)>& Features()
{
    static List<void (*)(ICMultiplayer&)> features;
    return features;
}

bool ICMultiplayer::AddFeature(void (*registerHandlers)(ICMultiplayer&))
{
    Features().Add(registerHandlers);
    return true;
}

void ICMultiplayer::OnCreated()
{
    Singleton::OnCreated();
    hasErrorTexts = false;
    On(ICMPMessageType::GET_NOTIFICATIONS, Bind(this, &ICMultiplayer::ProcessGetNotifications));
    for (auto registerHandlers : Features()) registerHandlers(*this);
}

void ICMultiplayer::On(ICMPMessageType type, Handler handler, MessageSource from)
{
    if (m_commMessageHandlers.Contains(type))
        LogError("Message " + std::to_string(int(type)) + " has two handlers; the second is dropped.");
    else m_commMessageHandlers.Set(type, {std::move(handler), from});
}

void ICMultiplayer::SetMessageHandler(ICMPMessageType messType, OnMessageReceived handler)
{
    if (handler) m_messageHandlers.Set(messType, std::move(handler));
    else m_messageHandlers.Remove(messType);
}

ICMessageResponse* ICMultiplayer::GetMessageResponse(ICMPMessageType message) { return m_messageResponses.Find(message); }

int ICMultiplayer::CodeOf(ICMPMessageType type)
{
    const ICMessageResponse* response = Instance()->GetMessageResponse(type);
    return response ? response->errorCode : 0;
}

bool ICMultiplayer::IsRefused(ICMPMessageType type)
{
    if (CodeOf(type) >= 0) return false;
    LogErrorToConsole(*Instance()->GetMessageResponse(type), type);
    return true;
}

void ICMultiplayer::LogErrorToConsole(const ICMessageResponse& response, ICMPMessageType messageType)
{
    LogWarning("The server refused " + NameOf(messageType) + ": " + std::to_string(response.errorCode));
    LKAnalyticsManager::TrackErrorNotification(
        "server_response_with_errorcode", std::to_string(response.errorCode), NameOf(messageType), "");
}

// ---- Messages

void ICMultiplayer::AddMultiplayerCallback(MessageCallback callback, Value data, bool success)
{
    s_handlers.Add({std::move(data), std::move(callback), success});
}

void ICMultiplayer::AddResponseCallback(Callback<> callback) { s_responseCallbacks.Add(std::move(callback)); }

void ICMultiplayer::OnFrame()
{
    if (!subscribedPlayerChannel && SpindleSessionManager::HasInstance() && SpindleSessionManager::Instance()->IsLoggedin())
        StartRoutine(SetupPlayerChannel());
    for (MultiplayerCallback& reply : std::exchange(s_handlers, {})) Guarded("server reply", [&] { Dispatch(std::move(reply)); });
    for (const Callback<>& callback : std::exchange(s_responseCallbacks, {})) Guarded("end of a server request", [&] { callback(); });
    TryToEndBlock();
    WatchBlockedRequest();
    ZQXHttpHealthMonitor::Update();
    SetSslPinning(MiscParams::SslPinningEnable);
}

// Numbers may come as texts, and what is missing is 0.
static std::optional<int> NumberIn(const Value& value)
{
    try {
        return value.To<int>();
    } catch (const ValueError&) {
        return std::nullopt;
    }
}

void ICMultiplayer::Dispatch(MultiplayerCallback reply)
{
    const auto tell = [&reply](bool success, const Value& data) {
        Guarded("callback of a server request", [&] { std::exchange(reply.mCallback, nullptr)(success, data); });
    };
    if (!reply.mData.IsList() || reply.mData.size() == 0) return tell(reply.mSuccess, {});
    if (!reply.mData[0].IsList()) return tell(false, {});

    bool success = reply.mSuccess;
    if (reply.mCallback) {
        SetMessageHandler(ICMPMessageType::CALLBACK_DATA, [&, this](ICMPMessageType type, MessageCursor data) {
            tell(reply.mSuccess && GetMessageResponse(type)->errorCode >= 0, data.Current().IsMap() ? data.Current() : Value());
            return true;
        });
    }
    for (const Value& message : List<Value>(reply.mData.List())) success = Dispatch(message, MessageSource::Server) && success;
    SetMessageHandler(ICMPMessageType::CALLBACK_DATA, nullptr);
    tell(success, {});
}

bool ICMultiplayer::UpdateMessagesHandler(const std::string& message, MessageSource source)
{
    return allowMessageProcessing && UpdateMessagesHandler(Json::Parse(message), source);
}

bool ICMultiplayer::UpdateMessagesHandler(const Value& obj, MessageSource source)
{
    if (!allowMessageProcessing || !obj.IsList() || obj.size() == 0) return false;
    if (!obj[0].IsList()) {
        Dispatch(obj, source);
        return true;
    }
    for (const Value& message : List<Value>(obj.List())) Dispatch(message, source);
    return true;
}

// A message is [type, error code, values...].
bool ICMultiplayer::Dispatch(const Value& message, MessageSource source)
{
    MessageCursor data(message, 1);
    const Value code = data.Current();
    const std::optional<int> number = message.IsList() && message.size() > 0 ? NumberIn(message[0]) : std::nullopt;
    const std::optional<int> errorCode = NumberIn(code);
    if (!number || !errorCode) {
        LogWarning("The server sent a message without a type or an error code.");
        return false;
    }

    const auto type = ICMPMessageType(*number);
    const MessageHandler* own = m_commMessageHandlers.Find(type);
    if (source == MessageSource::Chat && (!own || own->from != MessageSource::Chat)) {
        LogWarning("A chat channel carried a message that only the server may send: " + NameOf(type));
        return false;
    }
    m_messageResponses.Set(type, {*errorCode, data.MoveNext(), {}});
    Handle(type, data.Current().IsNull() ? MessageCursor(ValueList{code}, 0) : data);
    return *errorCode >= 0;
}

void ICMultiplayer::Handle(ICMPMessageType type, MessageCursor data)
{
    const int block = m_block.type == type ? m_block.number : 0; // a handler may begin another one for the same type
    if (block) m_block.isAnswered = true;
    bool handled = false;
    Guarded(NameOf(type), [&] {
        if (const OnMessageReceived handler = m_messageHandlers.Get(type)) handled = handler(type, data);
        else if (const MessageHandler* own = m_commMessageHandlers.Find(type)) own->handler(type, data);
        else LogInfo("Received message type '" + NameOf(type) + "' has no message processor.");
    });
    if (block && block == m_block.number) EndBlock(handled, 0, true);
}

// ---- Waiting for a message

void ICMultiplayer::BlockTillMessage(
    ICMPMessageType blockMessage, OnShouldUnblockUI callback, const Ptr<TFServerOp>& serverOp, bool showRedRing)
{
    CallbackTillMessage(blockMessage, std::move(callback), serverOp);
    m_block.hasRing = showRedRing;
    if (showRedRing && ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Show();
}

void ICMultiplayer::CallbackTillMessage(ICMPMessageType blockMessage, OnShouldUnblockUI callback, const Ptr<TFServerOp>& serverOp)
{
    ClearBlock(false);
    static int lastNumber = 0;
    m_block = {blockMessage, std::move(callback), serverOp, ++lastNumber};
    if (serverOp) serverOp->SetBlocking();
}

void ICMultiplayer::WatchInBackground(ICMPMessageType blockMessage, OnShouldUnblockUI callback, const Ptr<TFServerOp>& serverOp)
{
    CallbackTillMessage(blockMessage, std::move(callback), serverOp);
    m_block.isInBackground = true;
}

// Of several calls the earliest time counts, and if any of them ignores the block's callback, it is ignored.
void ICMultiplayer::EndBlock(bool ignoreBlockedCallback, float delaySecs, bool isHideUI)
{
    if (m_block.type == ICMPMessageType::NONE) return;
    if (delaySecs <= 0 && ignoreBlockedCallback) return ClearBlock(isHideUI);
    const double endsAt = Clock::Game() + std::max(delaySecs, 0.0f);
    m_block.endsAt = std::min(endsAt, m_block.endsAt.value_or(endsAt));
    m_block.ignoresCallback |= ignoreBlockedCallback;
    if (delaySecs <= 0) TryToEndBlock();
}

void ICMultiplayer::TryToEndBlock()
{
    if (m_block.type == ICMPMessageType::NONE || !m_block.endsAt || Clock::Game() < *m_block.endsAt) return;
    if (m_block.callback && std::exchange(m_block.askedInFrame, Clock::FrameCount()) == Clock::FrameCount()) return;
    const int number = m_block.number;
    bool agrees = true; // also when asking fails: it would fail in every frame, behind the ring
    if (m_block.callback) Guarded("end of a wait for the server", [&] { agrees = OnShouldUnblockUI(m_block.callback)(m_block.type); });
    if (number == m_block.number && (agrees || m_block.ignoresCallback)) ClearBlock(true);
}

void ICMultiplayer::ClearBlock(bool isHideUI)
{
    if (m_block.type == ICMPMessageType::NONE) return;
    const Block ended = std::exchange(m_block, {});
    if (ended.isInBackground || !ICWaitIndicator::HasInstance()) return;
    if (isHideUI) ICWaitIndicator::Instance()->Hide();
    else ICWaitIndicator::Instance()->HideButUI();
}

void ICMultiplayer::ForceEndBlockTillMessage(bool hideICDisconnectIndicator)
{
    ClearBlock(true);
    if (hideICDisconnectIndicator && ICDisconnectIndicator::HasInstance()) ICDisconnectIndicator::Instance()->Hide();
}

bool ICMultiplayer::IsBlockedBy(const TFServerOp& operation) { return IsBlocked() && Instance()->m_block.op.get() == &operation; }

bool ICMultiplayer::IsAwaited(const TFServerOp& operation)
{
    if (!IsBlocked() || operation.purchase.empty()) return false;
    const Block& block = Instance()->m_block;
    return block.op && block.op.get() != &operation && !block.isAnswered && block.op->purchase == operation.purchase;
}

bool ICMultiplayer::IsPlayerWaitingFor(const TFServerOp& operation) { return IsBlockedBy(operation) && Instance()->m_block.hasRing; }

void ICMultiplayer::ForceEndBlockOf(const TFServerOp& operation)
{
    if (IsBlockedBy(operation) || (IsBlocked() && !Instance()->m_block.op)) Instance()->ForceEndBlockTillMessage(false);
}

void ICMultiplayer::HideRingOfBlock()
{
    if (!std::exchange(Instance()->m_block.isInBackground, true) && ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Hide();
}

void ICMultiplayer::Retry(const Ptr<TFServerOp>& operation)
{
    operation->Execute();
    if (!IsBlockedBy(*operation)) return;
    Instance()->m_block.hasRing = true;
    Instance()->m_block.isInBackground = false;
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Show();
}

void ICMultiplayer::WatchBlockedRequest()
{
    const Ptr<TFServerOp> op = m_block.op;
    if (!IsBlocked() || !allowMessageProcessing || !op || !op->Completed()) return;
    if (ICDisconnectIndicator::HasInstance() && ICDisconnectIndicator::Instance()->IsShowing()) return;
    if (op->Succeeded()) {
        if (!m_block.endsAt) EndBlock(false, kGraceForMessage, true);
    } else if (op->ShouldAutoRetry()) {
        op->SetNotCompleted();
        StartRoutine(AutoRetryCoroutine(op, kRetryDelay));
    } else {
        op->SetNotCompleted(); // until the player wants another attempt
        HideRingOfBlock();
        if (ICDisconnectIndicator::HasInstance()) ICDisconnectIndicator::Instance()->Show(op, [op] { Retry(op); });
    }
}

Routine ICMultiplayer::AutoRetryCoroutine(Ptr<TFServerOp> retryOp, float delaySecs)
{
    co_await Seconds(delaySecs);
    retryOp->Execute();
}

// ---- The session

void ICMultiplayer::Reset()
{
    s_session++;
    sessionToken.clear();
    sessionTokenTime = 0;
    s_handlers.clear();
    s_responseCallbacks.clear();
}

// Also at the exit: an operation that is dropped with its queued reply posts a call, so the engine must still be there.
static const OnReload s_reset(&ICMultiplayer::Reset);
static const bool s_resetAtExit = App::onExit.Add(&ICMultiplayer::Reset);
