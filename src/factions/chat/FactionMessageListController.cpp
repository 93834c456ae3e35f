#include "factions/chat/FactionMessageListController.h"

#include "factions/chat/FactionMessageTile.h"
#include "social/ChannelList.h"
#include "social/ChatChannelManager.h"
#include "social/FactionChannel.h"

DESCRIBE(FactionMessageListController) {}
DESCRIBE(FactionActivityLogController) {}
DESCRIBE(FactionRecruitmentLogController_R47) {}
DESCRIBE(FactionHelpLogController) {}

Ptr<ScrollerDataBase> FactionMessageListController::MakeRow(const Ptr<ChatEntryInfo>& entry) { return New<FactionMessageTileData>(entry); }

// ---- Lines that go

Ref<FactionMessageTileControllerBase> FactionMessageListController::FindTile(const Function<bool, const ChatEntryInfo&>& matches) const
{
    for (const Ref<SceneObject>& cell : chatScrollerController->GetActiveCells()) {
        const Ref<FactionMessageTileControllerBase> tile = cell->GetComponent<FactionMessageTileControllerBase>();
        if (tile && tile->Row() && matches(*tile->Row()->chatInfo)) return tile;
    }
    return nullptr;
}

bool FactionMessageListController::RemoveLine(const Function<bool, const ChatEntryInfo&>& matches)
{
    const int row = m_list->rows().FindIndex([&](const ChannelList::Row& each) { return matches(*each.entry); });
    if (row < 0) return false;
    const Ptr<ChatEntryInfo> entry = m_list->rows()[size_t(row)].entry;
    const auto isIt = [entry](const ChatEntryInfo& each) { return &each == entry.get(); };
    if (const Ref<FactionMessageTileControllerBase> tile = FindTile(isIt)) StartRoutine(RemoveWithTile(tile, entry));
    else m_list->RemoveRows(isIt);
    return true;
}

Routine FactionMessageListController::RemoveWithTile(Ref<FactionMessageTileControllerBase> tile, Ptr<ChatEntryInfo> entry)
{
    co_await tile->PlayRemoveTween();
    m_list->RemoveRows([entry](const ChatEntryInfo& each) { return &each == entry.get(); });
}

bool FactionMessageListController::RemoveFactionMessageTile(ChatEntryInfo::EType type, const std::string& playerId)
{
    return RemoveLine([&](const ChatEntryInfo& entry) { return entry.Type == type && entry.UDID == playerId; });
}

// ---- The logs

ChatChannelType FactionActivityLogController::GetChannelType() const { return ChatChannelType::ACTIVITY_LOG; }
ChatChannelType FactionRecruitmentLogController_R47::GetChannelType() const { return ChatChannelType::FACTION_RECRUIMENT_LOG; }
ChatChannelType FactionHelpLogController::GetChannelType() const { return ChatChannelType::HELP_INFO; }

void FactionRecruitmentLogController_R47::OnCreated()
{
    FactionMessageListController::OnCreated();
    m_list->staysLast = m_list->isStop = [](const ChatEntryInfo& entry) { return IsJoinRequest(entry.Type); };
}

Ptr<ScrollerDataBase> FactionRecruitmentLogController_R47::MakeRow(const Ptr<ChatEntryInfo>& entry)
{
    if (IsJoinRequest(entry->Type) && As<FactionChannel>(GetChannel())->ContainsRequestAcceptedOrRejectedOrRevoked(*entry)) return nullptr;
    if (EndsJoinRequest(entry->Type) && !m_list->isReloading())
        RemoveFactionMessageTile(ChatEntryInfo::EType::Recruitment_Request, entry->UDID);
    if (entry->Type == ChatEntryInfo::EType::Recruitment_RequestRevoked) return nullptr;
    return FactionMessageListController::MakeRow(entry);
}
