#pragma once
#include "engine/core/List.h"
#include "social/ChatScrollerController.h"

class ChatChannel;
class ChatEntryInfo;

// The entries of a channel as rows of a list, the newest at the bottom: chats and logs. Whoever shows one owns it.
//
//     m_list = New<ChannelList>(chatScrollerController, &MakeRow);
//     m_list->ring = Spinner_Root;
//     m_list->Follow(channel);                    // until Follow(nullptr)
class ChannelList : public Shared {
public:
    using MakeRow = Function<Ptr<ScrollerDataBase>, const Ptr<ChatEntryInfo>&>; // none: the entry isn't shown
    struct Row {
        Ptr<ChatEntryInfo> entry;
        Ptr<ScrollerDataBase> data;
    };

    ChannelList(const Ref<ChatScrollerController>& list, MakeRow makeRow) : m_list(list), m_makeRow(std::move(makeRow)) {}

    // Shows what the channel holds, then what it tells, and loads its first page.
    void Follow(const Ptr<ChatChannel>& channel);
    void Reload();
    void RemoveRows(const Function<bool, const ChatEntryInfo&>& matches); // `makeRow` may call it, too
    void Refresh(bool jumps = false);                                     // to the newest entry
    const List<Row>& rows() const { return m_rows; }
    bool isReloading() const { return m_isReloading; } // for `makeRow`

    void KeepBottom(); // each frame: whoever sees the newest entry sees it also in a view that has got lower
    bool IsAtBottom() const;
    void JumpBack(); // to the newest entry
    void JumpUp();   // to the one before the view that `isStop` names, or else to the oldest

    // May be none.
    Ref<SceneObject> ring, empty;          // while older entries come; in place of the list
    Ref<SceneObject> upButton, backButton; // shown where they lead somewhere
    Function<bool, const ChatEntryInfo&> isStop;
    Function<bool, const ChatEntryInfo&> staysLast; // below all others, however old
    Callback<> onRefreshed;

private:
    void Listen(bool listens);
    size_t FindPlace(const ChatEntryInfo& entry, bool isOlder) const;
    void OnAdd(const Ptr<ChatEntryInfo>& entry, int direction);
    void OnRemove(int);
    void OnPageLoaded();
    void OnLoad(bool isLoading);
    void OnScroll(RecyclingList&, Vector2, float);
    void PadTop();
    void UpdateButtons();

    Ref<ChatScrollerController> m_list;
    MakeRow m_makeRow;
    Ptr<ChatChannel> m_channel;
    List<Row> m_rows;
    bool m_isReloading = false;
    bool m_isFirstPage = false; // a page is under way that will end at the newest entry
    float m_height = 0;         // of the view in the last frame
    bool m_wasAtBottom = true;  // then
    bool m_isStale = false;     // rows have come that the view lacks
};
