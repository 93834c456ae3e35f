#include "localserver/PubSub.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"

#include <algorithm>

namespace {

constexpr size_t kKeptMessages = 10000;
constexpr size_t kKeptOfChannel = 60, kKeptInFile = 1000; // over a restart
constexpr int64_t kTicks = 10'000'000;                    // in a second

int64_t Number(const std::string& text, int64_t otherwise) { return text.empty() ? otherwise : std::strtoll(text.c_str(), nullptr, 10); }

// A message is kept within the player, whose file has its own limit.
constexpr int kDeepest = 32;
bool IsDeeper(const Value& value, int levels)
{
    if (!value.IsList() && !value.IsMap()) return false;
    if (levels == 0) return true;
    if (value.IsList()) return std::ranges::any_of(value.List(), [=](const Value& each) { return IsDeeper(each, levels - 1); });
    for (const auto& [key, each] : value.Map())
        if (IsDeeper(each, levels - 1)) return true;
    return false;
}

std::string Token(int64_t time) { return "{\"t\":\"" + std::to_string(time) + "\",\"r\":1}"; }

} // namespace

bool PubSub::Knows(const Request& request)
{
    auto begins = [&](const char* path) { return request.path.starts_with(path); };
    return begins("v2/subscribe/") || begins("publish/") || begins("v2/history/") || begins("v2/presence/") || request.path == "time/0";
}

bool PubSub::Ask(const Request& request, Transport::Answer answer)
{
    std::vector<std::string> parts = request.Segments();
    if (parts[0] == "publish" && parts.size() >= 7) { // publish / key / key / 0 / channel / 0 / payload
        Value read;
        const bool good = Json::TryParse(parts[6], read) && !IsDeeper(read, kDeepest);
        if (good) Publish(parts[4], parts[6]);
        if (good && onSaid) onSaid(parts[4], read);
        answer(Reply::WithJson((good ? "[1,\"Sent\",\"" : "[0,\"Invalid JSON\",\"") + std::to_string(m_lastTime) + "\"]"));
    } else if (parts[0] == "time") {
        answer(Reply::WithJson("[" + std::to_string(NextTime()) + "]"));
    } else if (parts[1] == "history" && parts.size() >= 6) { // v2 / history / sub-key / key / channel / name
        Recall();
        if (request.query["count"] != "1") m_lastRead = NowSeconds(); // one message is asked for by the badge on the way to the chat
        answer(Reply::WithJson(History(parts[5], request.query)));
    } else if (parts[1] == "subscribe" && parts.size() >= 4) {                         // v2 / subscribe / key / channels / 0
        const std::string phone = request.query["uuid"] + " " + request.query["auth"]; // the player may have opened the game on two
        std::erase_if(m_polls, [&](const Poll& poll) { return poll.phone == phone; }); // it has given that one up
        Poll poll{phone, Split(parts[3], ','), Number(request.query["tt"], 0), std::move(answer)};
        if (poll.since == 0) { // a first poll only learns the time
            poll.answer(Reply::WithJson("{\"t\":" + Token(NextTime()) + ",\"m\":[]}"));
        } else if (!AnswerWithNews(poll)) {
            m_polls.push_back(std::move(poll));
            return true;
        }
    } else {
        answer(Reply::WithJson("{\"status\":200,\"message\":\"OK\"}"));
    }
    return false;
}

bool PubSub::IsRead() const
{
    constexpr int64_t kLooksOn = 600;
    return NowSeconds() - m_lastRead < kLooksOn;
}

// What was said outlives the server.
void PubSub::Recall()
{
    if (std::exchange(m_hasRecalled, true) || !m_player.Contains("logs")) return;
    std::vector<Message> earlier;
    for (const Value& entry : m_player["logs"].List())
        earlier.push_back({entry["time"].To<int64_t>(), entry["channel"].Text(), Json::Write(entry["message"])});
    m_messages.insert(m_messages.begin(), earlier.begin(), earlier.end());
    if (!earlier.empty()) m_lastTime = std::max(m_lastTime, earlier.back().time); // its clock may have been ahead
}

void PubSub::Publish(const std::string& channel, const std::string& payload, int64_t earlier)
{
    Recall();
    const Message message{earlier > 0 ? earlier * kTicks : NextTime(), channel, payload};
    const auto isLater = [&](const Message& other) { return other.time <= message.time; };
    m_messages.insert(std::ranges::find_if(m_messages.rbegin(), m_messages.rend(), isLater).base(), message);
    if (m_messages.size() > kKeptMessages) m_messages.pop_front();
    Keep(message);
    if (earlier == 0) std::erase_if(m_polls, [&](const Poll& poll) { return AnswerWithNews(poll); });
}

void PubSub::Keep(const Message& message)
{
    if (message.channel.starts_with("user_")) return; // nobody asks again for what concerned the player alone
    if (!m_player.Contains("logs")) m_player.Set("logs", ValueList());
    ValueList& logs = m_player["logs"].List();
    const auto isEarlier = [&](const Value& entry) { return entry["time"].To<int64_t>() <= message.time; };
    const auto isSameChannel = [&](const Value& entry) { return entry["channel"].Text() == message.channel; };
    const auto next = std::ranges::find_if(logs.rbegin(), logs.rend(), isEarlier).base();
    logs.insert(next, ValueMap{{"time", message.time}, {"channel", message.channel}, {"message", Json::Parse(message.payload)}});
    if (size_t(std::ranges::count_if(logs, isSameChannel)) > kKeptOfChannel) logs.erase(std::ranges::find_if(logs, isSameChannel));
    if (logs.size() > kKeptInFile) logs.erase(logs.begin());
}

int64_t PubSub::NextTime() { return m_lastTime = std::max(m_lastTime + 1, NowMilliseconds() * (kTicks / 1000)); }

bool PubSub::AnswerWithNews(const Poll& poll)
{
    std::string news;
    int64_t last = 0;
    for (const Message& message : m_messages) {
        if (message.time <= poll.since || std::find(poll.channels.begin(), poll.channels.end(), message.channel) == poll.channels.end())
            continue;
        last = message.time;
        news += std::string(news.empty() ? "" : ",") + "{\"c\":" + Json::Write(message.channel) + ",\"d\":" + message.payload +
                ",\"p\":" + Token(last) + "}";
    }
    if (news.empty()) return false;
    poll.answer(Reply::WithJson("{\"t\":" + Token(last) + ",\"m\":[" + news + "]}"));
    return true;
}

// The newest messages before "start" and not before "end"; reversed, the first ones after "start" and not after "end". Oldest first.
std::string PubSub::History(const std::string& channel, const Fields& query) const
{
    bool reverse = query["reverse"] == "true";
    int64_t start = Number(query["start"], reverse ? 0 : INT64_MAX), end = Number(query["end"], reverse ? INT64_MAX : 0);
    auto count = size_t(std::clamp<int64_t>(Number(query["count"], 100), 0, 100));
    std::vector<const Message*> page;
    for (const Message& message : m_messages) {
        bool inside = reverse ? message.time > start && message.time <= end : message.time < start && message.time >= end;
        if (message.channel == channel && inside) page.push_back(&message);
    }
    if (page.size() > count && !reverse) page.erase(page.begin(), page.end() - long(count));
    page.resize(std::min(page.size(), count));

    const bool withTimes = query["include_token"] == "true";
    List<std::string> entries;
    for (const Message* message : page)
        entries.Add(
            withTimes ? "{\"message\":" + message->payload + ",\"timetoken\":" + std::to_string(message->time) + "}" : message->payload);
    const int64_t first = page.empty() ? 0 : page.front()->time, last = page.empty() ? 0 : page.back()->time;
    return "[[" + JoinTexts(entries, ",") + "]," + std::to_string(first) + "," + std::to_string(last) + "]";
}
