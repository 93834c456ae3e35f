#include "social/MileStoneChatEntry.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"

static List<std::string> SplitIds(const std::string& ids) { return ids.empty() ? List<std::string>() : List<std::string>(Split(ids, ',')); }

void MileStoneChatEntry::Deserialize(const Value& message)
{
    const auto text = [&](std::string_view key) { return TFUtils::LoadString(message, key, ""); };
    timeToken = TFUtils::LoadLong(message, "timetoken", 0);
    SetSender(text("UDID"), text("UserName"));
    SSID = text("SSID");
    EventName = text("EventName");
    LevelName = text("LevelName");
    TextureName = text("TextureName");
    SSID_list = text("SSID_list");
    SSID_list_Player = text("SSID_list_Player");
    SSIDs = SplitIds(SSID_list);
    SSIDs_Player = SplitIds(SSID_list_Player);
    RosterSize = TFUtils::LoadInt(message, "RosterSize", 0);
    Score = TFUtils::LoadInt(message, "Score", 0);
    Message = text("Message");
    TargetAlliance = text("TargetAlliance");
    SetTime(TFUtils::LoadLong(message, "TimestampSubmissionMS", 0));
    Type = Parse(text("Type"), EType::Chat);
}

bool MileStoneChatEntry::Equals(const ChatEntryInfo& other) const
{
    const auto all = [](const MileStoneChatEntry& entry) {
        return std::tie(entry.SSID, entry.SSID_list, entry.SSID_list_Player, entry.TextureName, entry.EventName, entry.LevelName,
            entry.Score, entry.RosterSize);
    };
    return ChatEntryInfo::Equals(other) && all(*this) == all(static_cast<const MileStoneChatEntry&>(other));
}

void TrainerBuildsChatEntry::Deserialize(const Value& message)
{
    SSID = TFUtils::LoadString(message, "SSID", "");
    ChatEntryInfo::Deserialize(message);
}

bool TrainerBuildsChatEntry::Equals(const ChatEntryInfo& other) const
{
    return ChatEntryInfo::Equals(other) && SSID == static_cast<const TrainerBuildsChatEntry&>(other).SSID;
}
