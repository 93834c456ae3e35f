#include "factions/feud/FactionFeudLeaderboardEntryData.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "factions/members/AllianceUserData.h"

Ptr<FactionFeudLeaderboardEntryData> FactionFeudLeaderboardEntryData::Read(const Value& row)
{
    return New<FactionFeudLeaderboardEntryData>(FactionFeudLeaderboardEntryData{.faction_id = TFUtils::LoadString(row, "name", "default"),
        .rank = TFUtils::LoadInt(row, "rank", 0),
        .name = TFUtils::LoadString(row, "name", ""),
        .logo = TFUtils::LoadString(row, "syndicate_symbol", ""),
        .level = TFUtils::LoadInt(row, "syndicate_level", 0),
        .membercount = TFUtils::LoadInt(row, "member_count", 0),
        .score = TFUtils::LoadLong(row, "score", 0)});
}

Ptr<FactionFeudLeaderboardMemberEntryData> FactionFeudLeaderboardMemberEntryData::Read(const Value& row, bool ignoreRank)
{
    constexpr std::string_view kNoFaction = "!!R47_NO_FACTION";
    const std::string faction = TFUtils::LoadString(row, "faction_name", "");
    return New<FactionFeudLeaderboardMemberEntryData>(
        FactionFeudLeaderboardMemberEntryData{.rank = ignoreRank ? 0 : TFUtils::LoadInt(row, "rank", 0),
            .name = TFUtils::LoadString(row, "name", ""),
            .level = TFUtils::LoadInt(row, "level", 0),
            .role = TFUtils::LoadString(row, "role", ""),
            .score = TFUtils::LoadLong(row, "score", 0),
            .id = TFUtils::LoadString(row, "id", ""),
            .factionID = TFUtils::LoadString(row, "faction_id", ""),
            .factionName = faction == kNoFaction ? ZQXLocalization::Get(kNoFaction) : faction});
}

Ptr<FactionFeudLeaderboardMemberEntryData> FactionFeudLeaderboardMemberEntryData::Of(
    const AllianceUserData& member, const std::string& factionId, const std::string& factionName)
{
    return New<FactionFeudLeaderboardMemberEntryData>(FactionFeudLeaderboardMemberEntryData{.name = member.Name,
        .level = member.PlayerLevel,
        .role = member.Role,
        .contextualCoolDown = member.FeudNudgeCountdown,
        .id = member.Id,
        .factionID = factionId,
        .factionName = factionName});
}
