#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "social/ChatEntryInfo.h"

#include <optional>

class ChatScrollerController;

// What a list of chat entries asks for older ones. Directions: -1 older, 1 newer.
class ChatChannelLoadMoreMessages {
public:
    using Done = Callback<bool, int, int>; // success, direction, how many were added

    virtual ~ChatChannelLoadMoreMessages() = default;
    virtual int initialMessageCount() const = 0;
    virtual int loadMoreMessageCount() const = 0;
    virtual bool ShouldLoadMoreChatMessages(int direction) const = 0;
    virtual bool LoadMoreChatMessages(int direction, int64_t timeToken, int count, Done done) = 0; // whether a request is under way
    // The times of the oldest and the newest message that is known, by the service; none without one.
    virtual void GetStartEndTimes(std::optional<int64_t>& start, std::optional<int64_t>& end) const = 0;
};

// A channel whose messages are kept as a list: chats and logs. It follows one name at a time.
//
// What was said before comes in pages and goes to its place by time; what is said now is appended.
class ChatChannel : public Shared, public ChatChannelLoadMoreMessages {
public:
    const std::string& channelName() const { return m_name; }                 // empty while it follows none
    const List<Ptr<ChatEntryInfo>>& chatEntries() const { return m_entries; } // the oldest first
    bool isInitialMessagesLoaded() const { return m_isFirstPageLoaded; }

    int initialMessageCount() const override { return 9; }
    int loadMoreMessageCount() const override { return 9; }
    bool ShouldLoadMoreChatMessages(int direction) const override;
    bool LoadMoreChatMessages(int direction, int64_t timeToken, int count, Done done) override;
    void GetStartEndTimes(std::optional<int64_t>& start, std::optional<int64_t>& end) const override;

    virtual void Subscribe(const std::string& name);
    virtual void Unsubscribe();
    virtual void LoadIntialMessages(const Ref<ChatScrollerController>& list); // once for each name
    virtual void Clear();
    void Publish(const std::string& message, Callback<> lost = nullptr); // `lost`: nobody will read it

    Event<> OnMessagesClear;
    Event<const Ptr<ChatEntryInfo>&, int> OnMessageAdd; // 1: at the end, -1: an older one
    Event<int> OnMessageRemove;                         // the oldest went: -1 after an entry that was told, else 0
    Event<> OnPageLoaded;                               // older ones have come, all that there are in the page

protected:
    virtual Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message); // none drops it
    virtual bool AddChatEntry(const Ptr<ChatEntryInfo>& entry);                  // whether everybody was told
    // For badges, with each new entry. `time`: Unix seconds, never in the future.
    virtual void UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType type, bool isBlocked) {}
    // Whether it is news from somebody else. `newest` keeps the time of the last entry, be it the player's own.
    static bool IsNews(int64_t& newest, uint32_t time, bool isUser, bool isBlocked);
    virtual void InvokeOnMessagesClear() { OnMessagesClear(); }
    virtual void InvokeOnMessageAdd(const Ptr<ChatEntryInfo>& entry, int where) { OnMessageAdd(entry, where); }
    virtual void InvokeOnMessageRemove(int direction) { OnMessageRemove(direction); }
    virtual void ConnectHandler(const std::string& result) {}
    virtual void UnsubscribeHandler() {}
    virtual void LoadInitialMessagesDoneCallback(bool success, int direction, int count);
    virtual void LoadMoreMessageDoneCallback(bool success, int direction, int count);

    bool MessageHandler(const std::string& text, const DateTime& time);

    template <class P>
    void RemoveEntries(P matches) // without a word to those who listen
    {
        m_entries.RemoveIf(matches);
    }

    bool isStartReached = false; // there is nothing older
    int loadMoreDirection = 0;   // of the last page

private:
    int Insert(const Ptr<ChatEntryInfo>& entry);
    void EndPage(std::optional<int64_t> oldestBefore, bool success, int direction, int count);
    void CheckMaxLoadedMessages(int where);

    std::string m_name;
    List<Ptr<ChatEntryInfo>> m_entries;
    bool m_isFirstPageLoaded = false;
    std::optional<int64_t> m_oldestTime; // in the pages so far, also of messages that have no entry
    Done loadMoreChatMessagesCallback;
};
