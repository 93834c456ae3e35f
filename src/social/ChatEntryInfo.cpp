#include "social/ChatEntryInfo.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"

#include <typeinfo>

ChatEntryInfo::ChatEntryInfo() : TimeOfSubmission(TFUtils::ServerTimeUtc()), TimestampSubmissionMS(TFUtils::EpochTimeMillis()) {}

void ChatEntryInfo::Deserialize(const Value& message)
{
    timeToken = TFUtils::LoadLong(message, "timetoken", 0);
    UDID = TFUtils::LoadString(message, "UDID", "");
    isUser = UDID == PlayerInfoScript::Player().ID;
    UserName = TFUtils::LoadString(message, "UserName", "");
    Message = TFUtils::LoadString(message, "Message", "");
    TargetAlliance = TFUtils::LoadString(message, "TargetAlliance", "");
    TeamID = TFUtils::LoadString(message, "TeamID", "");
    TimestampSubmissionMS = TFUtils::LoadLong(message, "TimestampSubmissionMS", 0);
    TimeOfSubmission = TFUtils::EpochTimeMillisToUTC(TimestampSubmissionMS);
    Type = Parse(TFUtils::LoadString(message, "Type", ""), EType::Chat);
    Polarity = Parse(TFUtils::LoadString(message, "Polarity", ""), PolarityType::Neutral);
    portrait = TFUtils::LoadString(message, "portrait", "");
    if (Message.starts_with("!!") || Message.starts_with("$$")) NOT_BUILT(); // lines of the system about a faction
}

bool ChatEntryInfo::Equals(const ChatEntryInfo& other) const
{
    const auto all = [](const ChatEntryInfo& entry) {
        return std::tie(entry.UDID, entry.UserName, entry.Message, entry.TargetAlliance, entry.TeamID, entry.portrait,
            entry.TimeOfSubmission, entry.TimestampSubmissionMS);
    };
    return typeid(*this) == typeid(other) && all(*this) == all(other);
}

std::string ChatEntryInfo::GetMessageWithPlayerBlocking() const
{
    return PlayerInfoScript::Player().IsUserBlocked(UDID) ? ZQXLocalization::Get("!!MESSAGE_BLOCKED") : Message;
}

std::string ChatEntryInfo::GetTimeAgo(const DateTime& time)
{
    constexpr int64_t kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    if (time == DateTime()) return "0 " + ZQXLocalization::Get("!!SEC_AGO");
    const int64_t passed = TFUtils::ServerTimeUtc().ToUnix() - time.ToUnix();
    const auto say = [](int64_t number, const char* one, const char* more) {
        return std::to_string(number) + " " + ZQXLocalization::Get(number == 1 ? one : more);
    };
    if (passed < kMinute) return ZQXLocalization::Get("!!CHAT_NOW");
    if (passed >= kDay) return say(passed / kDay, "!!DAY_AGO", "!!DAYS_AGO");
    if (passed >= kHour) return say(passed / kHour, "!!HR_AGO", "!!HRS_AGO");
    return say(passed / kMinute, "!!MIN_AGO", "!!MIN_AGO");
}
