#pragma once
#include "engine/core/Value.h"
#include "localserver/Transport.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <vector>

// The publish/subscribe service: channels with a history, and polls that wait until something is said.
class PubSub {
public:
    explicit PubSub(Value player = ValueMap()) : m_player(std::move(player)) {} // whose record keeps what was said last
    static bool Knows(const Request& request);
    // True when the answer is held back until there is news.
    bool Ask(const Request& request, Transport::Answer answer);
    // The payload is JSON. What was said at an earlier moment, in seconds since 1970, only stands in the history.
    void Publish(const std::string& channel, const std::string& payload, int64_t earlier = 0);
    bool IsRead() const; // the player has opened a chat a short while ago, and looks on
    void DropPolls() { m_polls.clear(); }

    std::function<void(const std::string& channel, const Value& message)> onSaid; // by the player

private:
    struct Message {
        int64_t time; // 100 ns since 1970
        std::string channel, payload;
    };
    struct Poll {
        std::string phone;
        std::vector<std::string> channels;
        int64_t since;
        Transport::Answer answer;
    };

    int64_t NextTime();
    void Keep(const Message& message);
    void Recall();
    bool AnswerWithNews(const Poll& poll);
    std::string History(const std::string& channel, const Fields& query) const;

    const Value m_player;
    bool m_hasRecalled = false;
    std::deque<Message> m_messages;
    std::vector<Poll> m_polls;
    int64_t m_lastTime = 0, m_lastRead = 0; // 100 ns and seconds since 1970
};
