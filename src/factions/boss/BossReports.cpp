#include "factions/boss/BossReports.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/boss/PersonalQoLMilestoneData.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionData.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/boss/ScoutMissionManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"

static std::string EventId()
{
    const Ptr<BossEventData> event = BossEventManager::HasInstance() ? BossEventManager::Instance()->currentBossEvent : nullptr;
    return event ? event->ID : "";
}
static std::string LongId(std::string_view superstar) { return WrestlerMappingSTLDataManager::Instance().GetLongKey(superstar); }

static std::string BoostInfo(ValueList boosts) { return Json::Write(ValueMap{{"boost_info", std::move(boosts)}}); }

namespace LKAnalyticsManager {

void ReportAndLog(std::string_view event, std::string_view operation, const ReportFields& fields)
{
    const Value told = ValueMap();
    for (const auto& [key, value, isSent] : fields)
        if (isSent) told.Set(key, value);
    LogInfo("fb53 Analytic " + std::string(operation) + ": data: " + Json::Write(told));
    ReportMap(event, told);
}

// ---- Scouting

void TrackFactionBossJoinScoutMission(const ScoutMissionInfo& joined, int rank)
{
    if (!joined.Form || !joined.assignedWrestler) return;
    Guarded("faction_boss_mission_progression", [&] {
        int ofPlayer = 0, milestones = 0, ofFaction = 0;
        for (const Ptr<ScoutMissionInfo>& each : ScoutMissionManager::Instance()->allMissions) {
            const ScoutMissionInfo& mission = each->missionIndex == joined.missionIndex ? joined : *each;
            ofPlayer += mission.assignedWrestler ? mission.assignedWrestler->Talent() : 0;
            milestones += mission.mileStoneIdx + 1;
            ofFaction += std::max(mission.currentTalent, 0);
        }
        const List<int>& needed = joined.Form->TalentRequirement;
        const int all = needed.empty() ? -1 : needed.back();
        const int next = joined.mileStoneIdx + 1 < needed.Count() ? needed[size_t(joined.mileStoneIdx + 1)] : all;
        ValueList boosts;
        if (joined.scoutBoostItem && joined.scoutBoostItem->Form)
            boosts.push_back(
                ValueMap{{"id", joined.scoutBoostItem->Form->ID}, {"percentage", std::to_string(joined.scoutBoostItem->GetNumber())}});
        ReportAndLog("faction_boss_mission_progression", "TrackFactionBossMissionProgressionEvent",
            {{"milestone_type", "faction"}, {"mission_id", joined.Form->ID},
                {"milestone_id", std::to_string(std::max(joined.mileStoneIdx, 0))}, {"player_score", joined.assignedWrestler->Talent()},
                {"player_total_score", ofPlayer}, {"player_total_milestones", milestones}, {"faction_total_score", ofFaction},
                {"mission_score_needed", all}, {"milestone_score_needed", next}, {"is_milestone_completed", joined.currentTalent >= next},
                {"is_mission_completed", joined.currentTalent >= all}, {"is_scouting_mission", true}, {"faction_boss_event_id", EventId()},
                {"boost_info", BoostInfo(std::move(boosts))}, {"character_id", LongId(joined.assignedWrestler->Form->ID)},
                {"scouting_day", joined.missionIndex + 1}, {"player_rank", rank}, {"faction_rank", 0}});
    });
}

// ---- Milestones

template <class Way>
static ReportFields DescribeWay(const Way& way, const char* type)
{
    const int reached = way.GetReached();
    return {{"milestone_type", type}, {"mission_id", way.form->ID}, {"milestone_id", std::to_string(std::max(reached, 0))},
        {"player_total_milestones", reached + 1}, {"mission_score_needed", way.maxProgressPoint},
        {"milestone_score_needed", way.milestoneData[size_t(std::max(reached, 0))].milestonePoint},
        {"is_mission_completed", way.currentPoint >= way.maxProgressPoint}, {"is_scouting_mission", false},
        {"faction_boss_event_id", EventId()}, {"player_rank", 0}};
}
static void ReportWay(std::string_view operation, ReportFields fields, const ReportFields& more)
{
    fields.insert(fields.end(), more.begin(), more.end());
    ReportAndLog("faction_boss_mission_progression", operation, fields);
}

int TrackFactionBossQolPersonalProgress()
{
    const std::optional<PersonalQOLMilestone> way = FBQOLManager_R55::Instance().GetPersonalMilestone();
    if (!way) return 0;
    const int reached = way->GetReached();
    const bool isJustReached = reached >= 0 && way->milestoneData[size_t(reached)].milestonePoint == way->currentPoint;
    ReportWay("TrackFactionBossQolPersonalProgress", DescribeWay(*way, "personal"),
        {{"player_score", 1}, {"player_total_score", way->currentPoint}, {"faction_total_score", 0},
            {"is_milestone_completed", isJustReached}, {"boost_info", ""}});
    return isJustReached ? way->milestoneData[size_t(reached)].milestoneReward : 0;
}

void TrackFactionBossQolFactionProgress(int starsBefore, int starsOfPlayer)
{
    const FBQOLManager_R55& milestones = FBQOLManager_R55::Instance();
    const std::optional<GroupQOLMilestone> way = milestones.GetFactionMilestone();
    if (!way) return;
    const int reached = way->GetReached();
    const auto& entry = way->milestoneData[size_t(std::max(reached, 0))];
    int ofPlayer = 0;
    if (const std::optional<PersonalQOLMilestone> own = milestones.GetPersonalMilestone())
        for (int i = 0; i <= own->GetReached(); ++i) ofPlayer += own->milestoneData[size_t(i)].milestoneReward;
    ValueList benefits;
    for (const std::string& id : Split(entry.milestoneReward, ';'))
        if (const Ptr<FactionQoLBenefitData> benefit = FactionQoLBenefitDataManager::Instance().GetData(id))
            benefits.push_back(ValueMap{{"id", id}, {"percentage", NumberText(RoundHalfEven(benefit->BenefitValue))}});
    const bool isCrossed = reached >= 0 && starsBefore < entry.milestonePoint;
    ReportWay("TrackFactionBossQolFactionProgress", DescribeWay(*way, "faction"),
        {{"player_score", starsOfPlayer > 0 ? starsOfPlayer : way->currentPoint - starsBefore}, {"player_total_score", ofPlayer},
            {"faction_total_score", way->currentPoint}, {"is_milestone_completed", isCrossed || way->currentPoint >= way->maxProgressPoint},
            {"boost_info", BoostInfo(std::move(benefits))}});
}

} // namespace LKAnalyticsManager
