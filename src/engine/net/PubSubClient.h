#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"

#include <optional>
#include <string>
#include <string_view>

class Value;
class WebRequest;

// Channels that anybody may write to and read from, over long polls: one poll serves all channels.
// Texts are handed on as JSON arrays: a message is [message, time, channel], a page of history
// [[{"message": message, "timetoken": time}, ...], first time, last time, channel]. Times count 100 ns since 1970.
class PubSubClient : public Shared {
public:
    struct Options {
        std::string address; // "https://..."
        std::string publishKey, subscribeKey;
        std::string user, token;
        int pollSeconds = 120, requestSeconds = 45;
        int retries = 50, retryEvery = 10; // after failures of the network
    };
    using Told = Callback<const std::string&>;

    explicit PubSubClient(Options options);
    ~PubSubClient();

    // One channel, or several with commas between them. A known channel gets the new callback and goes on where it was,
    // so what was said in a pause arrives once. Either `connected` or `failed` is called, once for all of them.
    void Subscribe(std::string_view channels, Told message, Told connected, Told failed);
    void Unsubscribe(std::string_view channel);
    void Publish(std::string_view channel, std::string_view json, bool keep, Told done = nullptr, Told failed = nullptr);

    struct Page {
        int count = 100;
        std::optional<int64_t> start, end; // the newest before `start` and not before `end`; the other way round if reversed
        bool reverse = false, withTimes = false;
    };
    void History(std::string_view channel, const Page& page, Told done, Told failed);

    void SetUser(std::string user);
    void AbortPoll(); // a subscription that waits for its answer fails; the channels stay known until the next one
    void Stop();      // ends all requests and forgets all channels

private:
    struct Channel {
        Told message;
        int64_t since = 0; // what was said before is not for it
    };
    struct Waiting {
        Told connected, failed;
    };

    Task<> Poll(int turn);
    void StartPolling();
    void OnConnected(int64_t time);
    void TakeNews(const Value& reply, int64_t nextTime);
    void Answer(bool connected, const std::string& text);
    Ptr<WebRequest> Ask(const std::string& path, std::string query, int seconds) const;
    void Fetch(const std::string& path, std::string query, Callback<const std::string&> done, Told failed);

    Options m_options;
    Map<std::string, Channel> m_channels;
    List<Waiting> m_waiting; // for the next poll to connect
    Ptr<WebRequest> m_poll;
    List<Ptr<WebRequest>> m_requests;
    int m_turn = 0; // each change of channels begins another one
    int64_t m_time = 0;
};
