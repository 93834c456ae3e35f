#include "gacha/boxes/progress/SBGProgressLogController.h"

#include "core/OptionalFields.h"
#include "engine/ui/RecyclingList.h"
#include "gacha/boxes/progress/SBGActivityLogEntryTileController.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatScrollerController.h"
#include "ui/TemplateParts.h"

DESCRIBE(SBGProgressLogController)
{
    FIELDS(chatScrollerController)
    OPTIONAL_FIELDS(Spinner_Root, empty)
}

namespace {

class LogRow : public MultiViewScrollerData {
public:
    explicit LogRow(Ptr<ChatEntryInfo> entry)
    {
        DataPopulateCallback = [entry](const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>&, const Ref<SceneObject>& object) {
            object->GetComponentBelow<SBGActivityLogEntryTileController>(Inactive::Include)->Populate(entry);
        };
    }
    std::string GetPrefabName() const override { return "SBG_ActivityEntry"; }
};

} // namespace

void SBGProgressLogController::OnEnabled()
{
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    m_channel = channels ? channels->GetChannel(ChatChannelType::SBG_LOG) : nullptr;
    if (!m_channel) return;
    Listen(true);
    chatScrollerController->loadMore = m_channel;
    StartRoutine(Show());
}

Routine SBGProgressLogController::Show()
{
    co_await EndOfFrame(); // the list has its size
    Reload();
    if (!m_channel->isInitialMessagesLoaded()) m_channel->LoadIntialMessages(chatScrollerController);
}

void SBGProgressLogController::OnDisabled() { Listen(false); }

void SBGProgressLogController::Listen(bool listens)
{
    if (!m_channel) return;
    const auto added = Bind(this, &SBGProgressLogController::OnMessageAdd);
    const auto loading = Bind(this, &SBGProgressLogController::OnLoadStatusChanged);
    if (listens) {
        m_channel->OnMessageAdd += added;
        chatScrollerController->OnLoadStatusChanged += loading;
    } else {
        m_channel->OnMessageAdd -= added;
        chatScrollerController->OnLoadStatusChanged -= loading;
    }
}

void SBGProgressLogController::Reload()
{
    factionMessageTileList.clear();
    for (const Ptr<ChatEntryInfo>& entry : m_channel->chatEntries()) factionMessageTileList.Add(New<LogRow>(entry));
    Refresh(std::exchange(firstChatRefresh, false), 1);
}

// -1: an older one, above the others.
void SBGProgressLogController::OnMessageAdd(const Ptr<ChatEntryInfo>& entry, int direction)
{
    const bool jumps = direction == 1 && entry->isUser ? true : IsAtBottom();
    if (direction < 0) factionMessageTileList.Insert(0, New<LogRow>(entry));
    else factionMessageTileList.Add(New<LogRow>(entry));
    Refresh(jumps, direction);
}

void SBGProgressLogController::OnLoadStatusChanged(bool isLoading) { Switch(Spinner_Root, isLoading); }

// Few lines lie at the bottom.
void SBGProgressLogController::Refresh(bool jumpsToEnd, int direction)
{
    Switch(empty, factionMessageTileList.empty());
    chatScrollerController->SetData(factionMessageTileList);
    chatScrollerController->Reset();
    RecyclingList& list = *chatScrollerController->myScroller;
    if (jumpsToEnd && direction > 0) list.JumpToEnd();
    else if (jumpsToEnd) chatScrollerController->ScrollToPosition(0);
    Padding padding = list.GetPadding();
    padding.top = 0;
    list.SetPadding(padding);
    padding.top = std::max(-list.GetScrollSize(), 0.0f);
    list.SetPadding(padding);
}

bool SBGProgressLogController::IsAtBottom() const
{
    constexpr float kNear = 5;
    const Ref<RecyclingList>& list = chatScrollerController->myScroller;
    return list && (list->GetScrollSize() <= 0 || list->GetScrollSize() - list->GetScrollPosition() <= kNear);
}
