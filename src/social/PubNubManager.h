#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

#include <deque>
#include <optional>

class PubSubClient;
class Value;

// Channels on which servers and other players publish: the player's own, those of chats, factions and matches.
// Until the server's settings have brought the keys, channels and pages wait, and what is published is dropped.
class PubNubManager : public Singleton<PubNubManager> {
    COMPONENT(PubNubManager, Singleton<PubNubManager>)
public:
    // A message, and when it was published, in local time. Answers whether it was taken.
    using MessageHandler = Function<bool, const std::string&, const DateTime&>;
    using Connected = Callback<const std::string&>;
    // Whether the server answered, the direction that was asked for, and how many messages were taken.
    using HistoryDone = Callback<bool, int, int>;

    static constexpr int MESSAGES_PER_PAGE = 50;
    static constexpr int MAX_LOADED_MESSAGES = 5000; // that a chat keeps

    // Channels are subscribed one after another. `messageThreshold`: a time of the service; older messages are dropped.
    void Subscribe(const std::string& channel, MessageHandler onMessage, Connected onConnected = nullptr, double messageThreshold = 0,
        Callback<> onUnsubscribed = nullptr);
    void Unsubscribe(const std::string& channel);
    bool IsSubscribed(std::string_view channel) const { return m_channels.Contains(channel); }
    void ForceResubscribe();                                                                      // all of them, after a pause for example
    void Publish(const std::string& channel, const std::string& json, Callback<> lost = nullptr); // in order, five a second
    void ChangeUUID(const std::string& id);

    // Older messages for a direction below 0, newer ones above; `time` is that of the service. They reach the handler of the channel.
    bool LoadMoreChatMessages(const std::string& channel, int direction, int64_t time, int count, HistoryDone done);
    void History(const std::string& channel, int count = MESSAGES_PER_PAGE); // the newest ones
    void SetLoadInitialMessagesDoneCallback(const std::string& channel, HistoryDone done);
    void CallLoadInitialChatMessagesDoneCallback(const std::string& channel, bool success, int direction, int count);

    void OnFrame() override;
    void OnDisabled() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;

    bool Enabled = true;
    bool Initialized = false;
    bool IsResubscribing = false;
    bool isProcessingChatMessages = false; // more messages of this page follow: lists refresh with the last one

private:
    struct Channel {
        MessageHandler onMessage;
        Callback<> onUnsubscribed;
        double threshold = 0;
    };
    struct Subscription {
        std::string name;
        Channel channel;
        Connected onConnected;
        int number = 0; // by which a late answer knows that it has been given up
    };
    struct Page {
        std::string channel;
        int direction, count;
        std::optional<int64_t> start, end;
        HistoryDone done;
    };

    struct Line {
        std::string channel, json;
        Callback<> lost;
    };

    bool IsUsable() const { return Enabled && Initialized; }
    void InitPubNub();
    void SubscribeNext();
    void EndSubscription(int number, bool isConnected, const std::string& result);
    Routine PublishAll();
    void LoadNextPage();
    void EndPage(const std::string* page);
    void OnRecord(const std::string& record);
    int ProcessRecord(const std::string& record, bool addToTop);
    int ProcessPage(const Channel& channel, const std::string& name, const Value& entries, const DateTime& time, bool addToTop);

    Ptr<PubSubClient> m_client;
    Map<std::string, Channel> m_channels;
    std::deque<Subscription> m_toSubscribe;
    std::optional<Subscription> m_subscribing;
    int m_subscriptions = 0; // so far
    std::deque<Line> m_toPublish;
    RoutineHandle m_publishing;
    std::deque<Page> m_toLoad;
    std::optional<Page> m_loading;
    Map<std::string, HistoryDone> m_firstPageDone;
    int64_t lastMessageTimeStamp = 0;
    std::string lastMessageString;
};
