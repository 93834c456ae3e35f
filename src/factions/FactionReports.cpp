#include "factions/FactionReports.h"

#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"
#include "superstars/model/ShardDataManager.h"
#include "ui/stack/UIManager.h"

namespace LKAnalyticsManager {

static void SetProperties(const AllianceData& faction)
{
    SetProperty("alliance_curr_balance", faction.MemberCount);
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    if (const auto role = FactionPermissionsDataManager::GetMemberPermissions(factions ? factions->GetSelf() : nullptr)) {
        SetProperty("alliance_rank", role->FactionRank);
        SetProperty("alliance_role", role->ID);
    }
    SetProperty("alliance_id", faction.ID);
    SetProperty("alliance_name", faction.Name);
}

// After each report, what is known of the player's membership follows it.
static void UpdateProperties(const std::string& type, const AllianceData& faction)
{
    if (type != "Leave") return SetProperties(faction);
    for (const char* name : {"alliance_curr_balance", "alliance_rank", "alliance_role", "alliance_id", "alliance_name"})
        SetProperty(name, nullptr);
}

static Ptr<AllianceData> OwnFaction() { return AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr; }

void SetFactionProperties()
{
    if (const Ptr<AllianceData> faction = OwnFaction()) SetProperties(*faction);
}

static ReportFields Describe(const std::string& type, const Value& attribute, const AllianceData& faction)
{
    const Ptr<FactionTiersData> tier = FactionTiersDataManager::Instance().GetTier(faction.Level);
    return {{"type", type}, {"id", faction.ID}, {"alliance_level", faction.Level}, {"boost_enabled", false}, {"boost_id", ""},
        {"members", faction.MemberCount}, {"privacy", faction.RecruitmentStatus}, {"power", ToInt(faction.Power)},
        {"recruiting_message", faction.Description}, {"attribute_type", attribute},
        {"League_tier", tier ? TFUtils::GetIntValue(tier->ID) : 0, bool(tier)}};
}

static ReportField DescribeEmblem(const AllianceData& faction)
{
    const Ptr<AllianceLogoData> logo = AllianceLogoDataManager::Instance().GetAllianceLogoData(faction.Symbol);
    return {"avatar_id", logo ? logo->ID : "", bool(logo)};
}

void TrackAllianceDataV2(const std::string& type, const ReportFields& extras, const Ptr<AllianceData>& given)
{
    Guarded("alliance", [&] {
        const Ptr<AllianceData> faction = given ? given : OwnFaction();
        if (!faction) return;
        Value attribute;
        for (const ReportField& extra : extras)
            if (extra.key == "attribute_type") attribute = extra.value;
        ReportFields fields = Describe(type, attribute, *faction);
        fields.push_back({"Is_healthy_alliance", faction->IsInHealthyFaction});
        fields.push_back(DescribeEmblem(*faction));
        for (const ReportField& extra : extras)
            if (extra.key != "attribute_type") fields.push_back(extra);
        Report("alliance", fields);
        UpdateProperties(type, *faction);
    });
}

void TrackAllianceAttributeDataV2(const std::string& attribute) { TrackAllianceDataV2("attribute", {{"attribute_type", attribute}}); }

void TrackAllianceDataJoinedWar() { TrackAllianceDataV2("join_war"); }

int GetRankInAlliance(const std::string& memberId)
{
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    const Ptr<AllianceUserData> member = !factions          ? nullptr
                                         : memberId.empty() ? factions->GetSelf()
                                                            : factions->GetAllianceUserData(memberId);
    return member ? member->Rank : 1;
}

void TrackAllianceData(const std::string& type, int rank, const ReportFields& extras)
{
    if (UIManager::HasInstance()) return TrackAllianceDataV2(type, extras);
    Guarded("alliance", [&] {
        static constexpr const char* kRanks[] = {"Recruit", "Enforcer", "Officer", "Leader"};
        const int known = rank < 0 ? GetRankInAlliance("") : rank;
        const Ref<AllianceManager>& factions = AllianceManager::Instance();
        const Ptr<AllianceData> faction = OwnFaction();
        ReportFields fields = {{"type", type}, {"id", faction ? faction->ID : ""}, {"alliance_level", factions ? factions->PlayerRank : 1},
            {"alliance_role", factions ? factions->PlayerRole : ""},
            {"alliance_rank", known >= 1 && known <= int(std::size(kRanks)) ? kRanks[known - 1] : "Unkown"}, {"boost_enabled", false},
            {"boost_id", ""}, {"alliance_name", faction ? faction->Name : ""},
            {"Is_healthy_alliance", faction && faction->IsInHealthyFaction, bool(faction)}};
        if (faction) fields.push_back(DescribeEmblem(*faction));
        fields.insert(fields.end(), extras.begin(), extras.end());
        Report("alliance", fields);
        SetProperty("alliance_rank", known);
    });
}

void TrackFactionProgression(const std::string& type, const std::string& attributeType)
{
    Guarded("alliance", [&] {
        const Ptr<AllianceData> faction = OwnFaction();
        if (!faction) return;
        ReportFields fields = Describe(type, attributeType, *faction);
        fields.push_back(DescribeEmblem(*faction));
        Report("alliance", fields);
        UpdateProperties(type, *faction);
    });
}

static ReportFields Healed(const std::string& superstarId, const std::string& superstarName)
{
    return {{"ss_id", ShardDataManager::GetLongKey(superstarId)}, {"ss_name", superstarName}};
}

void TrackAllianceHelpData(const std::string& type, const std::string& superstarId, const std::string& superstarName)
{
    TrackAllianceData(type, /*rank=*/-1, Healed(superstarId, superstarName));
}

void TrackAllianceHelpDataV2(const std::string& type, const std::string& superstarId, const std::string& superstarName)
{
    TrackAllianceDataV2(type, Healed(superstarId, superstarName));
}

void TrackFactionLockbox(const std::string& lockbox, int tier, int points, bool claimed)
{
    Report("Faction_lockbox", {{"faction_lockbox_name", lockbox}, {"tier_achieved", std::to_string(tier)}, {"points_scored", points},
                                  {"rewards_claimed", claimed}});
}

void TrackLockbox(const std::string& lockbox, int tier, int points, bool claimed) { TrackFactionLockbox(lockbox, tier, points, claimed); }

void TrackFactionFeudEndBrawlRetry(const std::string& player, const std::string& team, const std::string& brawl)
{
    Report("ff_retry_end_brawl", {{"playerID", player}, {"teamID", team}, {"brawlID", brawl}});
}

} // namespace LKAnalyticsManager
