#include "net/LKNotification.h"

#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

static LKNotification::NotifyType TypeOf(const Value& raw)
{
    const std::string name = raw["notify_id"].To<std::string>();
    if (const auto type = Parse<LKNotification::NotifyType>(name)) return *type;
    throw FormatError("no kind of notification: " + name);
}

// A new record of the first of these classes that has the type.
template <class Record, class... Others>
static Ptr<LKNotification> MakeOneOf(LKNotification::NotifyType type)
{
    if (type == Record::NOTIFY_TYPE) return New<Record>();
    if constexpr (sizeof...(Others) > 0) return MakeOneOf<Others...>(type);
    return nullptr;
}

Ptr<LKNotification> LKNotification::Create(const Value& raw)
{
    try {
        const Ptr<LKNotification> record = MakeOneOf<LKAnnouncementNewTournament, LKNotificationLeaderboardReward,
            LKNotificationMilestoneReward, LKNotificationRBELeaderboardReward, LKNotificationRBEMilestoneReward, LKNotificationLeagueChange,
            LKNotificationGeneralReward, LKNotificationCsAdminReward, LKNotificationFactionGift, LKNotificationFactionFeudReward,
            LKNotificationInvasionReward, LKNotificationSBGLevelUpReward, LKNotificationBeltRuneReward, LKNotificationLaurelMilestone,
            LKNotificationRBEFreeCSSReward, LKNotificationPortalIAPReward, LKNotificationPortalReward, LKNotificationPVELeaderboardReward,
            LKNotificationFactionBossReward, LKNotificationReactivationUnclaimedReward>(TypeOf(raw));
        record->Parse(raw);
        return record;
    } catch (const std::exception& error) {
        LogWarning("Unrecognized/Malformed user notification. Ignoring: " + Json::Write(raw) + " (" + error.what() + ")");
        return nullptr;
    }
}

void LKNotification::Parse(const Value& raw)
{
    notifyType = TypeOf(raw);
    if (const Value* found = raw.Find("id")) id = found->To<std::string>();
    if (const Value* found = raw.Find("ts")) ts = found->To<uint64_t>();
}

static DateTime LocalTime(const Value& utc)
{
    return DateTime::ParseExact(utc.To<std::string>(), "yyyy-MM-dd H:mm:ss").As(Zone::Utc).ToLocal();
}

void LKAnnouncementNewTournament::Parse(const Value& raw)
{
    LKNotification::Parse(raw);
    tournamentId = raw["tourney"].To<std::string>();
    seasonId = raw["season"].To<std::string>();
    isNewSeason = TFUtils::LoadBool(raw, "new_season", false);
    questId = raw["quest"].To<std::string>();
    start = LocalTime(raw["start"]);
    end = LocalTime(raw["end"]);
}

void LKNotificationLeagueChange::Parse(const Value& raw)
{
    LKNotification::Parse(raw);
    tournamentId = raw["tourney"].To<std::string>();
    prevLeagueId = raw["prev_league"].To<std::string>();
    leagueId = raw["league"].To<std::string>();
    isPromoted = raw["promoted"].To<int>() != 0;
}

void LKNotificationGeneralReward::Parse(const Value& raw)
{
    LKNotification::Parse(raw);
    if (const Value* list = raw.Find("rewards")) {
        rewards.emplace();
        for (const Value& reward : list->List()) rewards->Add(reward.To<std::string>());
    }
}

void LKNotificationListedReward::Parse(const Value& raw)
{
    LKNotificationGeneralReward::Parse(raw);
    if (!rewards) throw MissingKey("rewards");
}

void LKNotificationMilestoneReward::Parse(const Value& raw)
{
    LKNotificationGeneralReward::Parse(raw);
    tournamentId = raw["tourney"].To<std::string>();
    fameRequired = raw["fame_req"].To<int>();
}

void LKNotificationLeaderboardReward::Parse(const Value& raw)
{
    LKNotificationGeneralReward::Parse(raw);
    tournamentId = raw["tourney"].To<std::string>();
    leagueId = raw["league"].To<std::string>();
    myRank = TFUtils::LoadInt(raw, "rank", 0);
}

void LKNotificationRBEMilestoneReward::Parse(const Value& raw)
{
    LKNotificationGeneralReward::Parse(raw);
    eventId = raw["event_id"].To<std::string>();
    eventName = TFUtils::LoadString(raw, "event_name", "");
    pointsRequired = TFUtils::LoadInt(raw, "points_req", 0);
}

void LKNotificationRankReward::Parse(const Value& raw)
{
    LKNotificationGeneralReward::Parse(raw);
    eventId = raw["event_id"].To<std::string>();
    eventName = TFUtils::LoadString(raw, "event_name", "");
    myRank = TFUtils::LoadInt(raw, "rank", 0);
}
