#pragma once
#include "engine/core/Value.h"
#include "localserver/Transport.h"

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

// The publish/subscribe service: channels with a history, and polls that wait until something is said.
class PubSub {
public:
    explicit PubSub(Value player = ValueMap()) : m_player(std::move(player)) {} // whose record keeps what stands in logs
    static bool Knows(const Request& request);
    // True when the answer is held back until there is news.
    bool Ask(const Request& request, Transport::Answer answer);
    void Publish(const std::string& channel, const std::string& payload); // the payload is JSON
    void DropPolls() { m_polls.clear(); }

private:
    struct Message {
        int64_t time; // 100 ns since 1970
        std::string channel, payload;
    };
    struct Poll {
        std::string user;
        std::vector<std::string> channels;
        int64_t since;
        Transport::Answer answer;
    };

    int64_t NextTime();
    void Recall();
    bool AnswerWithNews(const Poll& poll);
    std::string History(const std::string& channel, const Fields& query) const;

    const Value m_player;
    bool m_hasRecalled = false;
    std::deque<Message> m_messages;
    std::vector<Poll> m_polls;
    int64_t m_lastTime = 0;
};
