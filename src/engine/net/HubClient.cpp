#include "engine/net/HubClient.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/net/HubFrames.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Clock.h"

#include <cmath>

static const int kConnectWithin = 60; // seconds
static const float kPingEvery = 5, kSilentAtMost = 20;
static const int kRedirects = 100;
static const size_t kLongestNegotiation = 1 << 20, kLongestGreeting = 4096; // bytes

HubClient::HubClient(std::string url) : m_url(std::move(url)) {}
HubClient::~HubClient()
{
    for (const auto& [id, call] : m_calls) call.Reject(HubError("the hub client is gone"));
    m_closed.Resolve(); // for whoever closed it, let go of it, and waits
}

static std::string TextOf(const Value& map, std::string_view key)
{
    const Value* found = map.IsMap() ? map.Find(key) : nullptr;
    return found && found->IsText() ? found->Text() : "";
}

static Ptr<WebRequest> MakeNegotiation(const std::string& url, const std::string& token, double deadline)
{
    const size_t query = std::min(url.find('?'), url.size());
    Ptr<WebRequest> request = WebRequest::Post(url.substr(0, query) + "/negotiate" + url.substr(query), "", "text/plain");
    if (!token.empty()) request->SetHeader("Authorization", "Bearer " + token);
    request->SetTimeout(int(std::ceil(std::max(deadline - Clock::Real(), 1.0))));
    request->SetLimit(kLongestNegotiation);
    return request;
}

Task<> HubClient::Connect()
{
    if (m_state != State::Closed) throw HubError("the hub is connected already");
    m_state = State::Connecting;
    const int attempt = ++m_attempt;
    const double deadline = Clock::Real() + kConnectWithin;
    std::string url = m_url, token, error;

    // The server names the connection first, or another server to ask.
    Value answer;
    for (int asked = 0; asked < kRedirects && error.empty(); asked++) {
        const Ptr<WebRequest> request = MakeNegotiation(url, token, deadline);
        co_await request->Send();
        if (attempt != m_attempt) throw HubError("closed while connecting");
        answer = Json::Parse(request->Data());
        error = !request->Error().empty() ? request->Error() : TextOf(answer, "error");
        const std::string next = TextOf(answer, "url");
        if (next.empty()) break;
        url = next;
        token = TextOf(answer, "accessToken");
    }
    std::string id = TextOf(answer, "connectionToken");
    if (id.empty()) id = TextOf(answer, "connectionId");
    if (error.empty() && id.empty()) error = "the hub's answer names no connection";
    if (!error.empty()) {
        End(error);
        throw HubError(error);
    }

    url += (url.find('?') == url.npos ? "?id=" : "&id=") + EncodeUrlPart(id);
    m_opened = {};
    m_socket = OpenSocket(url, token, deadline);
    co_await m_opened;
}

Ptr<WebSocket> HubClient::OpenSocket(const std::string& url, const std::string& token, double deadline)
{
    WebSocket::Options options;
    if (!token.empty()) options.headers.Add({"Authorization", "Bearer " + token});
    options.openWithin = float(deadline - Clock::Real());
    options.pingEvery = kPingEvery;
    options.pingWith = HubFrames::Write({HubFrames::Ping});
    options.silentAtMost = kSilentAtMost;
    Ptr<WebSocket> socket = New<WebSocket>((url.starts_with("http") ? "ws" + url.substr(4) : url), options);

    // The socket belongs to this client, so it must not hold it.
    const Weak<HubClient> weak = Self(this);
    const auto with = [weak](auto call) {
        return [weak, call](auto&&... arguments) {
            if (Ptr<HubClient> self = weak.Lock()) call(*self, arguments...);
        };
    };
    socket->onOpened += with(
        [](HubClient& self) { self.m_socket->Send(std::string(R"({"protocol":"messagepack","version":1})") + HubFrames::kEndOfGreeting); });
    socket->onText += with([](HubClient& self, const std::string& text) { self.Receive(text); });
    socket->onBytes += with([](HubClient& self, const std::string& bytes) { self.Receive(bytes); });
    socket->onClosed += with([](HubClient& self, int, const std::string&) { self.End(""); });
    socket->onFailed += with([](HubClient& self, const std::string& error) { self.End(error); });
    socket->Open();
    return socket;
}

void HubClient::Receive(const std::string& bytes)
{
    const Ptr<HubClient> held = Self(this);
    const int attempt = m_attempt;
    m_rest += bytes;
    try {
        if (!m_greeted) Greet();
        size_t taken = 0;
        for (Value message; m_greeted && attempt == m_attempt;) {
            std::string_view rest = std::string_view(m_rest).substr(taken);
            if (!HubFrames::Take(rest, message)) break;
            taken = m_rest.size() - rest.size();
            Handle(message);
        }
        if (attempt == m_attempt) m_rest.erase(0, taken);
    } catch (const std::exception& error) {
        End(std::string("the hub sent ") + error.what());
    }
}

// The answer to the greeting is JSON text; messages may follow at once.
void HubClient::Greet()
{
    const size_t end = m_rest.find(HubFrames::kEndOfGreeting);
    if (end == m_rest.npos) {
        if (m_rest.size() > kLongestGreeting) throw FormatError("no greeting");
        return;
    }
    const std::string error = TextOf(Json::Parse(std::string_view(m_rest).substr(0, end)), "error");
    if (!error.empty()) return End("the hub refused: " + error);
    m_rest.erase(0, end + 1);
    m_greeted = true;
    m_state = State::Connected;
    m_opened.Resolve();
    onConnected();
}

// A call is [type, headers, id, method, arguments], an answer [type, headers, id, kind, result], a close [type, error].
void HubClient::Handle(const Value& message)
{
    switch (message[0].To<int>()) {
    case HubFrames::Invocation: {
        const std::string& method = message[3].Text();
        const ValueList& arguments = message[4].List();
        if (auto handler = m_handlers.Get(method)) Guarded("hub method " + method, [&] { handler(arguments); });
        else LogInfo("The hub called " + method + ", which nobody handles.");
        break;
    }
    case HubFrames::Completion: {
        const std::string id = message[2].Text();
        const int kind = message[3].To<int>();
        Value result = kind == HubFrames::Void ? Value() : message[4];
        Promise<Value>* open = m_calls.Find(id);
        if (!open) break;
        Promise<Value> call = *open;
        m_calls.Remove(id);
        if (kind == HubFrames::Error) call.Reject(HubError(result.To<std::string>()));
        else call.Resolve(result);
        break;
    }
    case HubFrames::Close: {
        const std::string error = message.size() > 1 && message[1].IsText() ? message[1].Text() : "";
        End(error);
        break;
    }
    default: break; // pings have done their work by arriving; streams are not in use
    }
}

Promise<Value> HubClient::Invoke(std::string_view method, ValueList arguments)
{
    Promise<Value> call;
    if (!IsConnected()) {
        call.Reject(HubError("the hub is not connected"));
        return call;
    }
    const std::string id = std::to_string(++m_lastCall);
    m_calls.Set(id, call);
    m_socket->SendBytes(HubFrames::Write({HubFrames::Invocation, ValueMap{}, id, method, std::move(arguments), ValueList{}}));
    return call;
}

Promise<> HubClient::Close()
{
    Promise<> closed;
    if (m_state == State::Connected) {
        m_closed.PassTo(closed);
        m_socket->Close();
    } else {
        End("closed while connecting");
        closed.Resolve();
    }
    return closed;
}

// Whoever waits for an answer hears first that none will come; then the events.
void HubClient::End(const std::string& error)
{
    const State before = std::exchange(m_state, State::Closed);
    if (before == State::Closed) return;
    m_attempt++;
    m_socket = nullptr;
    m_rest.clear();
    m_greeted = false;
    const std::string reason = error.empty() ? "the hub closed the connection" : error;
    const auto calls = std::exchange(m_calls, {});
    const Promise<> closed = std::exchange(m_closed, {});
    for (const auto& [id, call] : calls) call.Reject(HubError(reason));
    m_opened.Reject(HubError(reason));
    if (before == State::Connected && error.empty()) onClosed();
    else if (before == State::Connected) onError(error);
    closed.Resolve();
}
