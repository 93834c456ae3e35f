#include "factions/chat/FactionHelpInfoChannel.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "factions/chat/FactionActivityLogChannel.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"

void FactionHelpInfoChannel::Subscribe(const std::string& playerId) { ChatChannel::Subscribe("HealLog" + playerId); }

void FactionHelpInfoChannel::Unsubscribe()
{
    isStartReached = false;
    ChatChannel::Unsubscribe();
}

// What is no record marks the beginning of the log.
Ptr<ChatEntryInfo> FactionHelpInfoChannel::ProcessDeserializedMessage(const Value& message)
{
    if (!message.IsMap()) {
        isStartReached = true;
        return nullptr;
    }
    const auto entry = New<ActivityEntryInfo>();
    entry->timeToken = TFUtils::LoadLong(message, "timetoken", 0);
    entry->Type = ChatEntryInfo::EType::ActivityLog_Positive;
    entry->UserName = WrestlerMappingLTSDataManager::Instance().GetShortKey(TFUtils::LoadString(message, "wrestlerId", ""));
    const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(entry->UserName);
    entry->Message = ZQXLocalization::Fill(
        "!!FACTION_CHAT_HELPINFO_MESSAGE", TFUtils::LoadString(message, "username", ""), superstar ? superstar->Name() : "");
    entry->SetTime(TFUtils::LoadLong(message, "TimestampSubmissionMS", 0));
    return entry;
}
