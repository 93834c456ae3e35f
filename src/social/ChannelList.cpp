#include "social/ChannelList.h"

#include "engine/core/HoldFlag.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "social/ChatChannel.h"
#include "social/PubNubManager.h"
#include "ui/TemplateParts.h"

void ChannelList::Follow(const Ptr<ChatChannel>& channel)
{
    if (m_channel) Listen(false);
    m_channel = channel;
    if (m_list) m_list->loadMore = channel;
    if (!channel) return;
    Listen(true);
    const bool isKnown = channel->isInitialMessagesLoaded(), isLoading = m_list->loadingMore(); // since it was left
    m_isFirstPage = !isKnown || isLoading;
    Switch(ring, isLoading);
    Reload();
    m_list->myScroller->JumpToEnd();
    UpdateButtons();
    if (!isKnown) channel->LoadIntialMessages(m_list);
}

void ChannelList::Listen(bool listens)
{
    const auto change = [listens](auto& event, auto handler) {
        if (listens) event += handler;
        else event -= handler;
    };
    change(m_channel->OnMessageAdd, Bind(this, &ChannelList::OnAdd));
    change(m_channel->OnMessageRemove, Bind(this, &ChannelList::OnRemove));
    change(m_channel->OnMessagesClear, Bind(this, &ChannelList::Reload));
    change(m_channel->OnPageLoaded, Bind(this, &ChannelList::OnPageLoaded));
    if (!m_list) return;
    change(m_list->OnLoadStatusChanged, Bind(this, &ChannelList::OnLoad));
    change(m_list->myScroller->scrolled, Bind(this, &ChannelList::OnScroll));
}

// ---- Rows

void ChannelList::Reload()
{
    if (!m_channel) return;
    const HoldFlag reloading(m_isReloading);
    m_rows.clear();
    for (const Ptr<ChatEntryInfo>& entry : m_channel->chatEntries())
        if (const Ptr<ScrollerDataBase> data = m_makeRow(entry)) m_rows.Insert(FindPlace(*entry, /*isOlder=*/false), {entry, data});
    Refresh();
}

// Rows stand in the order of the channel.
size_t ChannelList::FindPlace(const ChatEntryInfo& entry, bool isOlder) const
{
    size_t place = m_rows.size();
    if (staysLast && staysLast(entry)) return place;
    while (!isOlder && staysLast && place > 0 && staysLast(*m_rows[place - 1].entry)) --place;
    if (!isOlder) return place;
    place = 0;
    for (const Ptr<ChatEntryInfo>& known : m_channel->chatEntries()) {
        if (known.get() == &entry) break;
        if (place < m_rows.size() && m_rows[place].entry == known) ++place;
    }
    return place;
}

void ChannelList::OnAdd(const Ptr<ChatEntryInfo>& entry, int direction)
{
    const Ptr<ScrollerDataBase> data = m_makeRow(entry);
    if (!data) return;
    const bool jumps = direction > 0 && (entry->isUser || IsAtBottom()); // older ones leave the view to the scroller
    m_rows.Insert(FindPlace(*entry, direction < 0), {entry, data});
    const Ref<PubNubManager>& service = PubNubManager::Instance();
    if (service && service->isProcessingChatMessages) m_isStale = true; // the others of the page follow at once
    else Refresh(jumps);
}

void ChannelList::OnPageLoaded()
{
    if (m_isStale) Refresh();
}

// The oldest has left the channel.
void ChannelList::OnRemove(int)
{
    if (m_rows.empty() || m_channel->chatEntries().Contains(m_rows.front().entry)) return;
    m_rows.RemoveAt(0);
    Refresh();
}

void ChannelList::RemoveRows(const Function<bool, const ChatEntryInfo&>& matches)
{
    if (m_rows.RemoveIf([&](const Row& row) { return matches(*row.entry); }) > 0) Refresh();
}

// ---- The view

void ChannelList::Refresh(bool jumps)
{
    m_isStale = false;
    Switch(empty, m_rows.empty() && !m_isFirstPage);
    List<Ptr<ScrollerDataBase>> data;
    for (const Row& row : m_rows) data.Add(row.data);
    m_list->SetData(data);
    m_list->Reset(/*keepPosition=*/true);
    PadTop();
    if (jumps) m_list->myScroller->JumpToEnd();
    UpdateButtons();
    onRefreshed();
}

// Few rows lie at the bottom.
void ChannelList::PadTop()
{
    RecyclingList& list = *m_list->myScroller;
    Padding padding = list.GetPadding();
    padding.top = 0;
    list.SetPadding(padding);
    padding.top = std::max(-list.GetScrollSize(), 0.0f);
    list.SetPadding(padding);
}

void ChannelList::KeepBottom()
{
    const float height = m_list->myScroller->GetObject().GetRectTransform().GetSize().y;
    if (std::exchange(m_height, height) != height) {
        PadTop();
        if (m_wasAtBottom) m_list->myScroller->JumpToEnd();
        UpdateButtons();
    }
    m_wasAtBottom = IsAtBottom();
}

// However much the first page has brought, the newest entry is in view then.
void ChannelList::OnLoad(bool isLoading)
{
    Switch(ring, isLoading);
    if (!isLoading && std::exchange(m_isFirstPage, false)) {
        Switch(empty, m_rows.empty());
        m_list->myScroller->JumpToEnd();
    }
    UpdateButtons();
}

bool ChannelList::IsAtBottom() const
{
    constexpr float kNear = 5;
    const Ref<RecyclingList>& list = m_list->myScroller;
    return list && (list->GetScrollSize() <= 0 || list->GetScrollSize() - list->GetScrollPosition() <= kNear);
}

// ---- Jumping

void ChannelList::OnScroll(RecyclingList&, Vector2, float) { UpdateButtons(); }

void ChannelList::UpdateButtons()
{
    const float position = m_list->GetScrollerPos(), size = m_list->myScroller->GetScrollSize();
    Switch(upButton, !m_list->autoScrolling() && size > 1 && position > 1);
    Switch(backButton, !m_list->autoScrolling() && position < size - 1);
}

void ChannelList::JumpBack() { m_list->ScrollToPosition(std::max(m_list->myScroller->GetScrollSize(), 0.0f)); }

void ChannelList::JumpUp()
{
    constexpr float kNear = 0.1f;
    const RecyclingList& list = *m_list->myScroller;
    if (m_rows.empty()) return;
    int row = list.GetRowAt(list.GetScrollPosition());
    if (list.GetScrollPosition() - list.GetPositionOf(row) > kNear) row++;
    while (--row > 0 && !(isStop && isStop(*m_rows[size_t(row)].entry))) {}
    m_list->ScrollToPosition(list.GetPositionOf(std::max(row, 0)));
}
