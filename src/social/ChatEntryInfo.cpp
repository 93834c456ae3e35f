#include "social/ChatEntryInfo.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "factions/members/FactionPermissionData.h"

#include <typeinfo>

ChatEntryInfo::ChatEntryInfo() : TimeOfSubmission(TFUtils::ServerTimeUtc()), TimestampSubmissionMS(TFUtils::EpochTimeMillis()) {}

void ChatEntryInfo::SetSender(const std::string& playerId, const std::string& name)
{
    constexpr int kLongestName = 60; // the sender writes it himself
    UDID = playerId;
    UserName = CutText(name, kLongestName);
    isUser = UDID == PlayerInfoScript::Player().ID;
}

void ChatEntryInfo::SetTime(int64_t milliseconds)
{
    TimestampSubmissionMS = milliseconds;
    TimeOfSubmission = TFUtils::EpochTimeMillisToUTC(milliseconds);
}

bool IsJoinRequest(ChatEntryInfo::EType type)
{
    return type == ChatEntryInfo::EType::Request || type == ChatEntryInfo::EType::Recruitment_Request;
}

bool EndsJoinRequest(ChatEntryInfo::EType type)
{
    using enum ChatEntryInfo::EType;
    switch (type) {
    case RequestAccepted:
    case RequestRejected:
    case RequestRevoked:
    case Recruitment_RequestAccepted:
    case Recruitment_RequestRejected:
    case Recruitment_RequestRevoked: return true;
    default: return false;
    }
}

// ---- As the channels carry it

std::string ChatEntryInfo::Serialize() const
{
    ValueMap message{{"UDID", UDID}, {"UserName", UserName}, {"Message", Message}, {"TargetAlliance", TargetAlliance}, {"TeamID", TeamID},
        {"portrait", portrait.empty() ? Value() : Value(portrait)}, {"TimeOfSubmission", TimeOfSubmission.ToText("o")},
        {"TimestampSubmissionMS", TimestampSubmissionMS}, {"timeToken", timeToken}, {"Type", NameOf(Type)}, {"Polarity", NameOf(Polarity)}};
    AddFields(message);
    return Json::Write(message);
}

// Lines of the system travel as text keys, with their values beside them.
static std::string Tell(const ChatEntryInfo& entry, const Value& values)
{
    static constexpr std::string_view kKnown[] = {"!!FACTION_SYS_MES_CREATED", "!!FACTION_SYS_MES_PROMOTED", "!!FACTION_SYS_MES_DEOMOTED",
        "!!FACTION_SYS_MES_LEVELUP", "!!FACTION_SYS_MES_ACCEPTED", "!!FACTION_SYS_MES_REJECTED", "!!FACTION_SYS_MES_KICKED",
        "!!FACTION_SYS_MES_TRANSFER", "!!FACTION_SYS_MES_JOINED", "!!FACTION_SYS_MES_LEFT"};
    if (std::ranges::find(kKnown, entry.Message) == std::end(kKnown)) {
        const bool isOfInvasion = entry.Message.starts_with("!!R36_FACTION_INVASION_CHAT_"); // its team's chat fills in the name
        if (!isOfInvasion) LogWarning("unrecognized loc string: " + entry.Message);
        return entry.Message;
    }
    std::string role = TFUtils::LoadString(values, "new_rank", "Recruit");
    if (const Ptr<FactionPermissionData> row = FactionPermissionsDataManager::Instance().GetData(role)) role = row->Name();
    std::string text = ZQXLocalization::Get(entry.Message);
    text = ReplaceAll(text, "<role>", role);
    text = ReplaceAll(text, "<faction_level>", std::to_string(TFUtils::LoadInt(values, "faction_level", 1)));
    text = ReplaceAll(text, "<faction_name>", entry.TargetAlliance);
    text = ReplaceAll(text, "<member_name_by>", TFUtils::LoadString(values, "by", "member"));
    return ReplaceAll(text, "<member_name>", entry.UserName);
}

void ChatEntryInfo::Deserialize(const Value& message)
{
    timeToken = TFUtils::LoadLong(message, "timetoken", 0);
    SetSender(TFUtils::LoadString(message, "UDID", ""), TFUtils::LoadString(message, "UserName", ""));
    Message = TFUtils::LoadString(message, "Message", "");
    TargetAlliance = TFUtils::LoadString(message, "TargetAlliance", "");
    TeamID = TFUtils::LoadString(message, "TeamID", "");
    SetTime(TFUtils::LoadLong(message, "TimestampSubmissionMS", 0));
    Type = Parse(TFUtils::LoadString(message, "Type", ""), EType::Chat);
    Polarity = Parse(TFUtils::LoadString(message, "Polarity", ""), PolarityType::Neutral);
    portrait = TFUtils::LoadString(message, "portrait", "");
    if (!Message.starts_with("!!") && !Message.starts_with("$$")) return;
    const Value values = TFUtils::TryLoadDict(message, "CustomData");
    Message = Tell(*this, values.IsMap() ? values : Value(ValueMap()));
}

bool ChatEntryInfo::Equals(const ChatEntryInfo& other) const
{
    const auto all = [](const ChatEntryInfo& entry) {
        return std::tie(entry.TimestampSubmissionMS, entry.TimeOfSubmission, entry.UDID, entry.UserName, entry.Message,
            entry.TargetAlliance, entry.TeamID, entry.portrait);
    };
    return typeid(*this) == typeid(other) && all(*this) == all(other);
}

// ---- As players read it

std::string ChatEntryInfo::GetJoinedMessage(const std::string& member, const std::string& faction)
{
    const std::string text = ReplaceAll(ZQXLocalization::Get("!!FACTION_SYS_MES_JOINED"), "<faction_name>", faction);
    return ReplaceAll(text, "<member_name>", member);
}

std::string ChatEntryInfo::GetMessageWithPlayerBlocking() const
{
    return PlayerInfoScript::Player().IsUserBlocked(UDID) ? ZQXLocalization::Get("!!MESSAGE_BLOCKED") : Message;
}

std::string ChatEntryInfo::GetTimeAgo(const DateTime& time)
{
    constexpr int64_t kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    if (time == DateTime()) return ZQXLocalization::Fill("!!SEC_AGO", 0);
    const int64_t passed = TFUtils::ServerTimeUtc().ToUnix() - time.ToUnix();
    const auto say = [](int64_t number, const char* one, const char* more) {
        return ZQXLocalization::Fill(number == 1 ? one : more, number);
    };
    if (passed < kMinute) return ZQXLocalization::Get("!!CHAT_NOW");
    if (passed >= kDay) return say(passed / kDay, "!!DAY_AGO", "!!DAYS_AGO");
    if (passed >= kHour) return say(passed / kHour, "!!HR_AGO", "!!HRS_AGO");
    return say(passed / kMinute, "!!MIN_AGO", "!!MIN_AGO");
}
