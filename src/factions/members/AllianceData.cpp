/*
 * Builds a faction from a server record and answers questions about its level and logos.
 * LoadFromDict fills a new object field by field, then the optional sections, and lets ReadMembers
 * do its part last. Loading reaches beyond the returned object: members are registered with the
 * shared AllianceManager, and analytics properties are set when the record is of the player's own
 * faction.
 */
#include "factions/members/AllianceData.h"

#include "analytics/LKAnalyticsManager.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPerksData.h"
#include "items/CurrencyData.h"

bool AllianceData::isRealAllianceName(std::string_view name) { return !name.empty() && name != " " && name != "No-Alliance"; }

int AllianceData::XPtoNext() const
{
    // The need is stored with the level to be reached: at level 4 the row of level 5 is read.
    // Level 0 has no next level, and a missing row also gives 0.
    const Ptr<FactionPerkDataItem> next = Level > 0 ? FactionPerksDataManager::Instance().GetPerkByLevel(Level + 1) : nullptr;
    return next ? next->Exp : 0;
}
// Capped, so that more XP than needed doesn't overfill a bar.
float AllianceData::GetExpPercent() const { return std::min(1.0f, FactionPerksDataManager::GetFactionExpPercent(XP, XPtoNext())); }

bool AllianceData::IsLogoAvailable(std::string_view id, std::string_view filename) const
{
    // A purchase is known by id, while the catalogue below is searched by file name, so both
    // arguments must belong to the same logo.
    if (logos.Contains(id)) return true;
    const Ptr<AllianceLogoData> logo =
        AllianceLogoDataManager::Instance().Find([&](const AllianceLogoData& row) { return row.Filename == filename; });
    // Without a purchase the logo must be in the catalogue, unlocked and free, which means no
    // currency or an amount below 1.
    return logo && logo->IsUnlocked() && (!logo->CostCurrency || logo->CostAmount < 1);
}
void AllianceData::AddLogoAsPurchased(const std::string& id)
{
    if (!logos.Contains(id)) logos.Add(id);
}

Ptr<AllianceData> AllianceData::Clone() const
{
    AllianceData copy = *this;
    copy.CommentEntries.clear();
    // No value rather than an empty list: it says that nothing is known, not that nobody has
    // quests.
    copy.MembersSoloQuests = std::nullopt;
    return New<AllianceData>(std::move(copy));
}

// ---- From the server

static void ReadMembers(const Value& record, const Ptr<AllianceData>& faction)
{
    List<Ptr<AllianceUserData>> members;
    // Read once, so that all members are measured against the same moment.
    const int64_t now = TFUtils::EpochTimeMillis();
    for (const Value& entry : record["user_data"].List()) {
        members.Add(AllianceUserData::LoadFromDict(entry, faction));
        const int64_t age = now - members.back()->LastOnline;
        // Ages are in milliseconds, and a day is 86,400,000. Two hours, 7,200,000, counts; exactly
        // one day doesn't, nor does a time equal to or ahead of this clock.
        if (age >= 1 && age < 24 * 3600 * 1000) ++faction->FactionOnlineLast24Count;
    }
    // Without a manager the members have been read and counted, but are registered nowhere.
    if (!AllianceManager::HasInstance()) return;
    // A separate loop, so that an entry which throws above leaves the manager without half of a
    // faction. The team ids come after it because they are attached to members found by id; an id
    // that isn't found is skipped.
    for (const Ptr<AllianceUserData>& member : members) AllianceManager::Instance()->AddAllianceUserData(member);
    if (const Value teams = TFUtils::TryLoadList(record, "invasion_user_team_data"))
        for (const Value& team : teams.List())
            if (const Ptr<AllianceUserData> member =
                    AllianceManager::Instance()->GetAllianceUserData(TFUtils::LoadString(team, "user_id", "")))
                member->InvasionTeamId = TFUtils::LoadString(team, "team_id", "");
}

static List<AllianceData::SoloQuests> ReadSoloQuests(const Value& members)
{
    List<AllianceData::SoloQuests> quests;
    // The completed count comes from the nested "current" record, the average from "previous".
    for (const Value& member : members.List())
        quests.Add({TFUtils::LoadString(member, "id", ""), TFUtils::LoadInt(member["current"], "completed", 0),
            TFUtils::LoadFloat(member["previous"], "average", 0)});
    return quests;
}

Ptr<AllianceData> AllianceData::LoadFromDict(const Value& record)
{
    const auto text = [&](std::string_view key, std::string_view otherwise = "") { return TFUtils::LoadString(record, key, otherwise); };
    const auto number = [&](std::string_view key, int otherwise = 0) { return TFUtils::LoadInt(record, key, otherwise); };
    const auto faction = New<AllianceData>();
    faction->ID = text("syndicate_id", " ");
    // The plain name steps in when there is no display name.
    faction->Name = text("syndicate_display_name", text("syndicate_name"));
    faction->leagueReq = number("league_req", 1);
    // The presence of the key decides: a record without a tag shows its id instead.
    faction->Tag = text(record.Contains("syndicate_tag") ? "syndicate_tag" : "syndicate_id", " ");
    faction->Description = TFUtils::LoadString(record, "syndicate_description");
    faction->Headline = text("syndicate_headline");
    faction->Symbol = text("syndicate_symbol");
    faction->Language = text("syndicate_language");
    faction->Owner = text("owner_id");
    faction->Color = text("syndicate_color", "000000");
    faction->Funds = TFUtils::LoadFloat(record, "syndicate_funds", 0);
    faction->Power = TFUtils::LoadFloat(record, "syndicate_power", 0);
    faction->MemberCount = number("member_count");
    faction->MaxMemberCount = number("max_count");
    faction->AttacksWon = number("attacks_won");
    faction->AttacksLost = number("attacks_lost");
    faction->TotalInfluence = TFUtils::LoadLong(record, "syndicate_influence");
    faction->HealthyRegular = number("healthy_regular_percentage");
    faction->MemberIds = TFUtils::LoadList<std::string>(record, "member_ids");
    faction->InvitedUserIds = TFUtils::LoadList<std::string>(record, "invited_user_ids");
    faction->PendingJoinUserIds = TFUtils::LoadList<std::string>(record, "pending_join_user_ids");
    faction->BlockedUserIds = TFUtils::LoadList<std::string>(record, "blocked_user_ids");
    faction->AvailableColors = TFUtils::LoadList<std::string>(record, "purchased_colors");
    // Must follow the line above, which replaces the whole list and would drop the free colours.
    if (AllianceManager::HasInstance()) AllianceManager::Instance()->AddFreeColors(faction->AvailableColors);
    faction->FactionFeudTrophy = text("syndicate_faction_feud_trophy");
    if (const Value helps = TFUtils::TryLoadDict(record, "helps"))
        for (const auto& [member, count] : helps.Map()) faction->helpsCount.Set(member, TFUtils::LoadInt(helps, member, 0));
    if (const Value feud = TFUtils::TryLoadDict(record, "faction_feud")) {
        // Here -1 marks a feud section that lacks the rank or the score.
        faction->factionRank = TFUtils::LoadInt(feud, "rank", -1);
        faction->factionScore = TFUtils::LoadLong(feud, "score", -1);
    }
    if (const Value quests = TFUtils::TryLoadList(record, "members_tracked_quests")) faction->MembersSoloQuests = ReadSoloQuests(quests);
    faction->XP = number("syndicate_xp");
    // Read as a float and then converted to an int. A record without a level counts as level 1,
    // not as the 0 that stands for no faction.
    faction->Level = ToInt(TFUtils::LoadFloat(record, "syndicate_level", 1));
    faction->RecruitmentStatus = text("recruitment_status");
    faction->logos = TFUtils::TryLoadList<std::string>(record, "logos").value_or(List<std::string>());
    faction->IsInHealthyFaction = TFUtils::LoadBool(record, "is_in_healthy_faction", false);
    ReadMembers(record, faction); // last: a record that can't be read leaves the members as they are

    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    // Compared by ID, since the new object is never the one held. PlayerAlliance is still whatever
    // was set before this call, so with none set the properties stay untouched.
    if (factions && factions->PlayerAlliance && factions->PlayerAlliance->ID == faction->ID) {
        LKAnalyticsManager::SetProperty("alliance_id", faction->ID);
        LKAnalyticsManager::SetProperty("alliance_name", faction->Name);
    }
    return faction;
}
