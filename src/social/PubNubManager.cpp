#include "social/PubNubManager.h"

#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/net/PubSubClient.h"
#include "engine/system/Preferences.h"
#include "net/ICMultiplayer.h"
#include "net/SQSettings.h"
#include "net/XorCrypto.h"

DESCRIBE(PubNubManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    HOLDS(m_client)
}

static constexpr int64_t kTicks = 10'000'000; // of the service, in a second
static constexpr int64_t kFarFuture = 0xFFFFFFFF * kTicks;
static constexpr float kPublishEvery = 0.2f;
static constexpr const char* kIdentity = "PUBNUB_UUID"; // of this device, until somebody has logged in

// ---- The client

void PubNubManager::OnFrame()
{
    if (!Initialized) InitPubNub();
}

void PubNubManager::InitPubNub()
{
    if (!Enabled || !SpindleSessionManager::HasInstance() || !SpindleSessionManager::Instance()->serverSettingsLoaded) return;
    const Value& settings = SpindleSessionManager::Instance()->ServerSettings;
    const Value* publishKey = settings.IsMap() ? settings.Find("pnpub") : nullptr;
    const Value* subscribeKey = settings.IsMap() ? settings.Find("pnsub") : nullptr;
    if (!publishKey || !subscribeKey) return;
    if (!Preferences::Has(kIdentity) || Preferences::GetText(kIdentity).empty()) Preferences::SetText(kIdentity, Random::Guid());
    const XorCrypto mask;
    PubSubClient::Options options{
        .address = SQSettings::PUBLISH_SUBSCRIBE_URL(), .user = Preferences::GetText(kIdentity), .token = ICMultiplayer::sessionToken};
    try {
        options.publishKey = mask.Decrypt(publishKey->Text());
        options.subscribeKey = mask.Decrypt(subscribeKey->Text());
    } catch (const ValueError& error) {
        Enabled = false;
        return LogError(std::string("The keys of the channels cannot be read: ") + error.what());
    }
    m_client = New<PubSubClient>(std::move(options));
    Initialized = true;
    SubscribeNext();
    LoadNextPage();
}

void PubNubManager::ChangeUUID(const std::string& id)
{
    if (IsUsable()) m_client->SetUser(id);
}

void PubNubManager::OnAppPause(bool paused)
{
    if (paused || !m_client) return;
    m_client->AbortPoll();
    ForceResubscribe();
}

void PubNubManager::OnAppQuit()
{
    if (m_client) m_client->Stop();
    m_client = nullptr;
    Initialized = Enabled = false;
}

void PubNubManager::OnDisabled()
{
    List<std::string> names;
    for (const auto& [name, channel] : m_channels) names.Add(name);
    for (const std::string& name : names) Unsubscribe(name);
}

// ---- Channels

void PubNubManager::Subscribe(
    const std::string& channel, MessageHandler onMessage, Connected onConnected, double messageThreshold, Callback<> onUnsubscribed)
{
    if (!Enabled) return;
    if (IsSubscribed(channel)) return LogInfo("PubNub: Already subscribed to channel: " + channel);
    m_toSubscribe.push_back(
        {channel, {std::move(onMessage), std::move(onUnsubscribed), messageThreshold}, std::move(onConnected), ++m_subscriptions});
    SubscribeNext();
}

void PubNubManager::SubscribeNext()
{
    if (m_subscribing || m_toSubscribe.empty() || !m_client) return;
    m_subscribing = std::move(m_toSubscribe.front());
    m_toSubscribe.pop_front();
    m_channels.Set(m_subscribing->name, m_subscribing->channel);
    const auto end = [this](bool isConnected) {
        return Bind(this, [number = m_subscribing->number, isConnected](
                              PubNubManager& self, const std::string& result) { self.EndSubscription(number, isConnected, result); });
    };
    m_client->Subscribe(m_subscribing->name, Bind(this, &PubNubManager::OnRecord), end(true), end(false));
}

// A channel that failed stays known: the client goes on trying.
void PubNubManager::EndSubscription(int number, bool isConnected, const std::string& result)
{
    if (!m_subscribing || m_subscribing->number != number) return;
    const std::optional<Subscription> ended = std::exchange(m_subscribing, std::nullopt);
    if (isConnected && ended->onConnected) Guarded("subscribed " + ended->name, [&] { ended->onConnected(result); });
    SubscribeNext();
}

void PubNubManager::Unsubscribe(const std::string& name)
{
    std::erase_if(m_toSubscribe, [&](const Subscription& waiting) { return waiting.name == name; });
    if (!IsUsable()) return;
    const Channel channel = m_channels.Get(name);
    m_channels.Remove(name);
    if (channel.onUnsubscribed) channel.onUnsubscribed();
    m_client->Unsubscribe(name);
    if (!m_subscribing || m_subscribing->name != name) return;
    m_subscribing = std::nullopt;
    SubscribeNext();
}

void PubNubManager::ForceResubscribe()
{
    std::string names;
    for (const auto& [name, channel] : m_channels) names += (names.empty() ? "" : ",") + name;
    if (names.empty() || !m_client) return;
    IsResubscribing = true;
    const auto end = Bind(this, [](PubNubManager& self, const std::string&) { self.IsResubscribing = false; });
    m_client->Subscribe(names, Bind(this, &PubNubManager::OnRecord), end, end);
}

void PubNubManager::Publish(const std::string& channel, const std::string& json, Callback<> lost)
{
    if (!IsUsable()) return lost();
    m_toPublish.push_back({channel, json, std::move(lost)});
    if (!m_publishing) m_publishing = StartRoutine(PublishAll());
}

Routine PubNubManager::PublishAll()
{
    while (!m_toPublish.empty() && m_client) {
        const Line line = std::move(m_toPublish.front());
        m_toPublish.pop_front();
        m_client->Publish(line.channel, line.json, true, nullptr, [lost = line.lost](const std::string&) { lost(); });
        co_await Seconds(kPublishEvery);
    }
}

// ---- What was said before

bool PubNubManager::LoadMoreChatMessages(const std::string& channel, int direction, int64_t time, int count, HistoryDone done)
{
    if (direction == 0 || channel.empty()) return false;
    constexpr int64_t kSecondsOfADay = 86400;
    const int64_t shownFor = MiscParams::Instance().MaxDaysChatMessageCanDisplay * kSecondsOfADay;
    const int64_t oldest = (TFUtils::ServerTimeUtc().ToUnix() - shownFor) * kTicks;
    const std::optional<int64_t> start = time < 0 ? std::nullopt : std::optional(time); // none: from the newest
    m_toLoad.push_back({channel, direction, count, start, direction < 0 ? oldest : kFarFuture, std::move(done)});
    LoadNextPage();
    return true;
}

void PubNubManager::History(const std::string& channel, int count)
{
    if (!IsUsable() || channel.empty()) return;
    m_toLoad.push_back({channel, 0, count, {}, {}, nullptr});
    LoadNextPage();
}

void PubNubManager::SetLoadInitialMessagesDoneCallback(const std::string& channel, HistoryDone done)
{
    if (!Enabled) return;
    if (m_firstPageDone.Contains(channel)) return LogInfo("load more messages done callback already set for channel: " + channel);
    m_firstPageDone.Set(channel, std::move(done));
}

void PubNubManager::CallLoadInitialChatMessagesDoneCallback(const std::string& channel, bool success, int direction, int count)
{
    if (const HistoryDone done = m_firstPageDone.Get(channel)) done(success, direction, count);
}

void PubNubManager::LoadNextPage()
{
    if (m_loading || m_toLoad.empty() || !m_client) return;
    m_loading = std::move(m_toLoad.front());
    m_toLoad.pop_front();
    m_client->History(m_loading->channel,
        {.count = m_loading->count,
            .start = m_loading->start,
            .end = m_loading->end,
            .reverse = m_loading->direction > 0,
            .withTimes = true},
        Bind(this, [](PubNubManager& self, const std::string& page) { self.EndPage(&page); }),
        Bind(this, [](PubNubManager& self, const std::string&) { self.EndPage(nullptr); }));
}

void PubNubManager::EndPage(const std::string* record)
{
    const std::optional<Page> page = std::exchange(m_loading, std::nullopt);
    if (!page) return;
    int count = 0;
    if (record) Guarded("history of " + page->channel, [&] { count = ProcessRecord(*record, page->direction < 0); });
    Guarded("history of " + page->channel, [&] { // a failing listener must not hold up the pages that wait
        if (page->direction != 0) page->done(record != nullptr, page->direction, count);
        else if (record) CallLoadInitialChatMessagesDoneCallback(page->channel, true, 1, count);
    });
    LoadNextPage();
}

// ---- Delivery

void PubNubManager::OnRecord(const std::string& record) { ProcessRecord(record, /*addToTop=*/false); }

// [message, time, channel], or a page of history: [[{"message", "timetoken"}, ...], first time, last time, channel].
int PubNubManager::ProcessRecord(const std::string& record, bool addToTop)
{
    const Value data = Json::Parse(record);
    if (!data.IsList() || data.size() < 3) return 0;
    const bool isPage = data.size() > 3 && data[0].IsList();
    const std::string name = data[isPage ? 3 : 2].To<std::string>();
    const Channel channel = m_channels.Get(name);
    if (!channel.onMessage) return 0;
    const int64_t time = ToLimited(data[1]);
    const DateTime date = DateTime::FromUnix(time / kTicks).ToLocal();
    if (isPage) return ProcessPage(channel, name, data[0], date, addToTop);

    const std::string text = data[0].IsText() ? data[0].To<std::string>() : Json::Write(data[0]);
    if (channel.threshold > 0 && double(time) < channel.threshold) return 0;
    if (time == lastMessageTimeStamp && text == lastMessageString) return 0; // the service repeats itself
    lastMessageTimeStamp = time;
    lastMessageString = text;
    return channel.onMessage(text, date);
}

int PubNubManager::ProcessPage(const Channel& channel, const std::string& name, const Value& entries, const DateTime& time, bool addToTop)
{
    int taken = 0;
    const int count = int(entries.size());
    for (int i = 0; i < count; i++) {
        isProcessingChatMessages = i + 1 < count;
        Guarded("message of " + name, [&] { taken += channel.onMessage(Json::Write(entries[addToTop ? count - 1 - i : i]), time); });
    }
    isProcessingChatMessages = false;
    return taken;
}
