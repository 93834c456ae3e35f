#include "social/ChatChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "net/ICMultiplayer.h"
#include "social/ChatScrollerController.h"
#include "social/PubNubManager.h"

// ---- Following a channel

void ChatChannel::Subscribe(const std::string& name)
{
    if (name == m_name) return;
    Unsubscribe();
    m_name = name;
    m_isFirstPageLoaded = isStartReached = false;
    m_oldestTime = std::nullopt;
    const Ref<PubNubManager>& service = PubNubManager::Instance();
    if (!service) return;
    service->Subscribe(name, Bind(this, &ChatChannel::MessageHandler), Bind(this, &ChatChannel::ConnectHandler), 0,
        Bind(this, &ChatChannel::UnsubscribeHandler));
    service->SetLoadInitialMessagesDoneCallback(name, Bind(this, &ChatChannel::LoadInitialMessagesDoneCallback));
}

void ChatChannel::Unsubscribe()
{
    if (m_name.empty()) return;
    if (const Ref<PubNubManager>& service = PubNubManager::Instance()) service->Unsubscribe(m_name);
    Clear();
    m_name.clear();
}

void ChatChannel::Clear()
{
    m_entries.clear();
    InvokeOnMessagesClear();
}

void ChatChannel::Publish(const std::string& message, Callback<> lost)
{
    if (const Ref<PubNubManager>& service = PubNubManager::Instance()) service->Publish(m_name, message, std::move(lost));
}

// ---- Messages

// What was said before comes in an envelope with its time, which its first object takes along.
static Value OpenEnvelope(const std::string& text, int64_t& token)
{
    Value message;
    if (!Json::TryParse(text, message)) return {};
    if (!message.IsMap() || !message.Contains("timetoken") || !message.Contains("message")) return message;
    const Value& time = message["timetoken"];
    if (time.IsText()) TryParseNumber(time.Text(), token);
    else if (time.IsNumber()) token = ToLimited(time);

    Value payload = message["message"];
    if (payload.IsText()) {
        Value inner;
        if (!Json::TryParse(payload.Text(), inner)) inner = {};
        payload = inner;
    }
    const auto stamp = [token](const Value& list, size_t from) {
        for (size_t i = from; i < list.size(); i++)
            if (list[int(i)].IsMap()) return list[int(i)].Set("timetoken", token);
    };
    if (payload.IsMap()) payload.Set("timetoken", token);
    else if (!payload.IsList()) LogWarning("unrecognized message " + text);
    else if (payload.size() > 0 && payload[0].IsList()) {
        for (const Value& one : payload.List())
            if (one.IsList()) stamp(one, 0);
    } else stamp(payload, 1);
    return payload;
}

bool ChatChannel::MessageHandler(const std::string& text, const DateTime&)
{
    int64_t time = 0;
    const Value message = OpenEnvelope(text, time);
    if (time > 0 && loadMoreDirection < 0) m_oldestTime = std::min(time, m_oldestTime.value_or(time));
    if (message.IsMap()) {
        const Ptr<ChatEntryInfo> entry = ProcessDeserializedMessage(message);
        return entry && AddChatEntry(entry);
    }
    constexpr std::string_view kHelpChannel = "HealLog"; // on which servers send nothing
    if (m_name.find(kHelpChannel) == m_name.npos) {
        if (const Ref<ICMultiplayer>& hub = ICMultiplayer::Instance()) hub->UpdateMessagesHandler(message, MessageSource::Chat);
        return true;
    }
    ProcessDeserializedMessage({});
    return false;
}

Ptr<ChatEntryInfo> ChatChannel::ProcessDeserializedMessage(const Value& message)
{
    if (!message.IsMap()) return nullptr;
    const auto entry = New<ChatEntryInfo>();
    entry->Deserialize(message);
    return entry;
}

bool ChatChannel::AddChatEntry(const Ptr<ChatEntryInfo>& entry)
{
    if (m_entries.Any([&](const Ptr<ChatEntryInfo>& known) { return known->Equals(*entry); })) return false;
    const int where = Insert(entry);
    const int64_t time = std::clamp<int64_t>(entry->TimeOfSubmission.ToUnix(), 0, TFUtils::ServerTimeUtc().ToUnix());
    UpdateStackCount(uint32_t(time), entry->isUser, entry->Type, PlayerInfoScript::Player().IsUserBlocked(entry->UDID));
    if (where == 0) return false;
    InvokeOnMessageAdd(entry, where);
    CheckMaxLoadedMessages(where);
    return true;
}

bool ChatChannel::IsNews(int64_t& newest, uint32_t time, bool isUser, bool isBlocked)
{
    if (time <= newest) return false;
    newest = time;
    return !isUser && !isBlocked;
}

// Where it went, as listeners hear of it; 0 when they do not.
int ChatChannel::Insert(const Ptr<ChatEntryInfo>& entry)
{
    if (entry->timeToken == 0) {
        m_entries.Add(entry);
        return 1;
    }
    if (loadMoreDirection < 0 && !isStartReached) {
        const auto next = std::ranges::find_if(
            m_entries, [&](const Ptr<ChatEntryInfo>& known) { return known->timeToken == 0 || known->timeToken >= entry->timeToken; });
        m_entries.insert(next, entry);
        return loadMoreDirection;
    }
    if (loadMoreDirection > 0) {
        for (size_t i = m_entries.size(); i > 0; i--) {
            const int64_t known = m_entries[i - 1]->timeToken;
            if (known == 0 || known > entry->timeToken) continue;
            m_entries.insert(m_entries.begin() + long(i), entry);
            break;
        }
    }
    return 0;
}

void ChatChannel::CheckMaxLoadedMessages(int where)
{
    while (m_entries.Count() > PubNubManager::MAX_LOADED_MESSAGES) {
        m_entries.erase(m_entries.begin());
        m_oldestTime = std::nullopt;
        InvokeOnMessageRemove(where != 0 ? -1 : 0);
    }
}

// ---- What was said before

void ChatChannel::LoadIntialMessages(const Ref<ChatScrollerController>& list)
{
    constexpr int64_t kNewest = -1;
    if (!std::exchange(m_isFirstPageLoaded, true)) list->LoadMoreChatMessages(-1, kNewest, initialMessageCount());
}

bool ChatChannel::ShouldLoadMoreChatMessages(int direction) const
{
    const int limit = MiscParams::Instance().LimitTotalFactionChatEntries;
    return (limit < 1 || m_entries.Count() < limit) && direction < 0 && !isStartReached;
}

void ChatChannel::GetStartEndTimes(std::optional<int64_t>& start, std::optional<int64_t>& end) const
{
    start = m_oldestTime;
    end = std::nullopt;
    if (m_entries.empty()) return;
    if (!start) start = m_entries.front()->timeToken;
    end = m_entries.back()->timeToken;
}

bool ChatChannel::LoadMoreChatMessages(int direction, int64_t timeToken, int count, Done done)
{
    loadMoreDirection = direction;
    loadMoreChatMessagesCallback = std::move(done);
    const Ref<PubNubManager>& service = PubNubManager::Instance();
    const Done ended = Bind(this, [name = m_name, oldest = m_oldestTime](ChatChannel& self, bool success, int way, int added) {
        self.EndPage(oldest, success && name == self.m_name, way, added); // it may follow another name by now
    });
    return service && service->LoadMoreChatMessages(m_name, direction, timeToken, count, ended);
}

void ChatChannel::LoadInitialMessagesDoneCallback(bool success, int direction, int)
{
    if (success && direction < 0) isStartReached = true;
}

// A page may bring no entry and still lead on, such as one that is full of old calls for help.
void ChatChannel::EndPage(std::optional<int64_t> oldestBefore, bool success, int direction, int count)
{
    if (success && direction < 0 && m_oldestTime == oldestBefore) isStartReached = true;
    if (!success && !m_oldestTime) m_isFirstPageLoaded = false; // whoever opens the chat again asks again
    LoadMoreMessageDoneCallback(success, direction, count);
}

void ChatChannel::LoadMoreMessageDoneCallback(bool success, int direction, int count)
{
    if (success) CheckMaxLoadedMessages(direction);
    OnPageLoaded();
    loadMoreChatMessagesCallback(success, direction, count);
}
