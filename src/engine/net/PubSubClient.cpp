#include "engine/net/PubSubClient.h"

#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"

static const uint64_t kLongestReply = 8 << 20;

PubSubClient::PubSubClient(Options options) : m_options(std::move(options)) {}
PubSubClient::~PubSubClient() { Stop(); }

// Keys and token stand in the address: it is never logged.
Ptr<WebRequest> PubSubClient::Ask(const std::string& path, std::string query, int seconds) const
{
    query += "&uuid=" + EncodeUrlPart(m_options.user);
    if (!m_options.token.empty()) query += "&auth=" + EncodeUrlPart(m_options.token);
    Ptr<WebRequest> request = WebRequest::Get(m_options.address + path + "?" + query.substr(1));
    request->SetTimeout(seconds);
    request->SetLimit(kLongestReply);
    return request;
}

void PubSubClient::Subscribe(std::string_view channels, Told message, Told connected, Told failed)
{
    while (!channels.empty()) {
        const size_t end = std::min(channels.find(','), channels.size());
        if (end > 0) m_channels.Make(channels.substr(0, end)).message = message;
        channels.remove_prefix(std::min(end + 1, channels.size()));
    }
    m_waiting.Add({std::move(connected), std::move(failed)});
    StartPolling();
}

void PubSubClient::Unsubscribe(std::string_view channel)
{
    if (!m_channels.Remove(channel)) return;
    Fetch("/v2/presence/sub-key/" + EncodeUrlPart(m_options.subscribeKey) + "/channel/" + EncodeUrlPart(channel) + "/leave", "", nullptr,
        nullptr);
    StartPolling();
}

void PubSubClient::SetUser(std::string user)
{
    m_options.user = std::move(user);
    if (m_poll) StartPolling();
}

void PubSubClient::StartPolling()
{
    m_turn++;
    if (Ptr<WebRequest> old = std::exchange(m_poll, nullptr)) old->Abort();
    if (!m_channels.empty()) Poll(m_turn);
    else if (!m_waiting.empty()) Answer(false, "no channel");
}

void PubSubClient::AbortPoll()
{
    m_turn++;
    if (Ptr<WebRequest> old = std::exchange(m_poll, nullptr)) old->Abort();
    Answer(false, "aborted");
}

void PubSubClient::Stop()
{
    AbortPoll();
    m_channels.clear();
    for (const Ptr<WebRequest>& request : List<Ptr<WebRequest>>(m_requests)) request->Abort();
    m_requests.clear();
}

void PubSubClient::Answer(bool connected, const std::string& text)
{
    for (const Waiting& one : std::exchange(m_waiting, {}))
        Guarded("subscription", [&] { (connected ? one.connected : one.failed)(text); });
}

// {"t": {"t": time}, "m": [messages]}
static std::optional<int64_t> TimeOf(const Value& reply)
{
    try {
        return reply["t"]["t"].To<int64_t>();
    } catch (const ValueError&) {
        return std::nullopt;
    }
}

// The first poll of a turn asks for the time and is answered at once; the others are held until there is news.
Task<> PubSubClient::Poll(int turn)
{
    std::string channels;
    for (const auto& [name, channel] : m_channels) channels += (channels.empty() ? "" : ",") + EncodeUrlPart(name);
    const std::string path = "/v2/subscribe/" + EncodeUrlPart(m_options.subscribeKey) + "/" + channels + "/0";

    bool connected = false;
    for (int failures = 0; turn == m_turn;) {
        const std::string query = connected ? "&tt=" + std::to_string(m_time) + "&tr=1" : "&tt=0";
        const Ptr<WebRequest> request = Ask(path, query, m_options.pollSeconds);
        m_poll = request;
        co_await request->Send();
        if (turn != m_turn) co_return;

        const Value reply = Json::Parse(request->Data());
        const std::optional<int64_t> time = request->Error().empty() ? TimeOf(reply) : std::nullopt;
        if (time) {
            failures = 0;
            if (std::exchange(connected, true)) TakeNews(reply, *time);
            else OnConnected(*time);
            continue;
        }
        if (connected && request->IsTimeout()) continue; // nobody said anything for as long as a poll lasts

        const bool isRefused = request->Status() >= 400 && request->Status() < 500; // the next one would be as well
        if (isRefused || ++failures > m_options.retries) {
            Answer(false, request->Error().empty() ? "unreadable reply" : request->Error());
            co_return;
        }
        co_await RealSeconds(m_options.retryEvery);
    }
}

void PubSubClient::OnConnected(int64_t time)
{
    if (!m_time) m_time = time;
    for (auto& [name, channel] : m_channels)
        if (!channel.since) channel.since = time;
    Answer(true, R"([1,"Connected"])");
}

void PubSubClient::TakeNews(const Value& reply, int64_t nextTime)
{
    m_time = nextTime;
    const Value* news = reply.Find("m");
    if (!news || !news->IsList()) return;
    for (const Value& one : news->List()) {
        Guarded("message of a channel", [&] {
            const std::string& name = one["c"].Text();
            const int64_t time = one["p"]["t"].To<int64_t>();
            const Channel* channel = m_channels.Find(name);
            if (!channel || time <= channel->since) return;
            const Told told = channel->message; // a copy, since it may unsubscribe
            told(Json::Write(ValueList{one["d"], time, name}));
        });
    }
}

void PubSubClient::Fetch(const std::string& path, std::string query, Callback<const std::string&> done, Told failed)
{
    const Ptr<WebRequest> request = Ask(path, std::move(query), m_options.requestSeconds);
    m_requests.Add(request);
    request->Send([self = Weak<PubSubClient>(Self(this)), done, failed](WebRequest& ended) {
        if (Ptr<PubSubClient> client = self.Lock()) client->m_requests.RemoveIf([&](const auto& one) { return one.get() == &ended; });
        if (ended.Error().empty()) done(ended.Data());
        else failed(ended.Error());
    });
}

void PubSubClient::Publish(std::string_view channel, std::string_view json, bool keep, Told done, Told failed)
{
    Fetch("/publish/" + EncodeUrlPart(m_options.publishKey) + "/" + EncodeUrlPart(m_options.subscribeKey) + "/0/" + EncodeUrlPart(channel) +
              "/0/" + EncodeUrlPart(json),
        keep ? "" : "&store=0", std::move(done), std::move(failed));
}

void PubSubClient::History(std::string_view channel, const Page& page, Told done, Told failed)
{
    std::string query = "&count=" + std::to_string(page.count);
    if (page.start) query += "&start=" + std::to_string(*page.start);
    if (page.end) query += "&end=" + std::to_string(*page.end);
    if (page.reverse) query += "&reverse=true";
    if (page.withTimes) query += "&include_token=true";
    const std::string name(channel);
    Fetch(
        "/v2/history/sub-key/" + EncodeUrlPart(m_options.subscribeKey) + "/channel/" + EncodeUrlPart(channel), query,
        [name, done, failed](const std::string& text) {
            Value reply = Json::Parse(text);
            if (!reply.IsList() || reply.size() < 3) return failed("unreadable history");
            reply.List().push_back(name);
            done(Json::Write(reply));
        },
        failed);
}
