#include "social/AllianceHelpChat.h"

#include "core/TFUtils.h"
#include "superstars/model/WrestlerMaps.h"

// Anybody may write such times.
static int64_t ReadTime(const Value& message, std::string_view key)
{
    constexpr int64_t kLatest = 253402300799, kMilliseconds = 1000; // the end of the year 9999
    return std::clamp<int64_t>(TFUtils::LoadLong(message, key, 0), 0, kLatest) * kMilliseconds;
}

void AllianceHelpEntry::Deserialize(const Value& message)
{
    timeToken = TFUtils::LoadLong(message, "timetoken", 0);
    SetSender(TFUtils::LoadString(message, "UserId", ""), TFUtils::LoadString(message, "playerName", ""));
    SetTime(ReadTime(message, "timeSubmission"));
    WrestlerId = WrestlerMappingLTSDataManager::Instance().GetShortKey(TFUtils::LoadString(message, "wrestlerId", ""));
}

bool AllianceHelpEntry::IsAbout(const AllianceHelpEntry& other) const
{
    return UDID == other.UDID && WrestlerId == other.WrestlerId && TimeOfSubmission == other.TimeOfSubmission;
}

bool AllianceHelpEntry::Equals(const ChatEntryInfo& other) const
{
    return ChatEntryInfo::Equals(other) && WrestlerId == static_cast<const AllianceHelpEntry&>(other).WrestlerId;
}

void AllianceHelpChat::Deserialize(const Value& message)
{
    AllianceHelpEntry::Deserialize(message);
    ProgressMax = TFUtils::LoadInt(message, "progressMax", 1);
    ProgressCurrent = TFUtils::LoadInt(message, "progressCurrent", 1);
    TimeExpire = TFUtils::EpochTimeMillisToUTC(ReadTime(message, "timeExpire"));
}

bool AllianceHelpChat::Equals(const ChatEntryInfo& other) const
{
    if (!AllianceHelpEntry::Equals(other)) return false;
    const auto& call = static_cast<const AllianceHelpChat&>(other);
    return ProgressMax == call.ProgressMax && ProgressCurrent == call.ProgressCurrent && TimeExpire == call.TimeExpire;
}

bool AllianceHelpChat::IsExpired() const { return TFUtils::ServerTimeUtc() >= TimeExpire; }

void AllianceHelpUpdate::Deserialize(const Value& message)
{
    AllianceHelpEntry::Deserialize(message);
    ProgressMax = TFUtils::LoadInt(message, "progressMax", 1);
    ProgressCurrent = TFUtils::LoadInt(message, "progressCurrent", 1);
    helperPlayerId = TFUtils::LoadString(message, "helperPlayerId");
}

bool AllianceHelpUpdate::Equals(const ChatEntryInfo& other) const
{
    if (!AllianceHelpEntry::Equals(other)) return false;
    const auto& update = static_cast<const AllianceHelpUpdate&>(other);
    return helperPlayerId == update.helperPlayerId && ProgressMax == update.ProgressMax && ProgressCurrent == update.ProgressCurrent;
}
