#include "gacha/boxes/progress/SBGProgressLogController.h"

#include "core/OptionalFields.h"
#include "gacha/boxes/progress/SBGActivityLogEntryTileController.h"
#include "social/ChannelList.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"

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

void SBGProgressLogController::OnCreated()
{
    m_list = New<ChannelList>(chatScrollerController, [](const Ptr<ChatEntryInfo>& entry) { return New<LogRow>(entry); });
    m_list->ring = Spinner_Root;
    m_list->empty = empty;
}

void SBGProgressLogController::OnEnabled()
{
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    if (const Ptr<ChatChannel> log = channels ? channels->GetChannel(ChatChannelType::SBG_LOG) : nullptr) StartRoutine(Show(log));
}

Routine SBGProgressLogController::Show(Ptr<ChatChannel> channel)
{
    co_await EndOfFrame(); // the list has its size
    m_list->Follow(channel);
}

void SBGProgressLogController::OnDisabled() { m_list->Follow(nullptr); }
