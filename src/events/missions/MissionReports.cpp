/*
 * Builds the analytics reports on missions, league progress and laurel points. Each method gathers
 * its fields from the arguments, and some add figures from the tables or the player's league, then
 * hand everything to Report under an event name. Nothing is stored or changed here, so callers
 * must pass totals that already include the step they report.
 */
#include "events/missions/MissionReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/MissionData.h"
#include "events/missions/MissionInfo.h"
#include "items/RewardEntry.h"
#include "superstars/model/ShardDataManager.h"

#include <numeric>

void LKAnalyticsManager::TrackMissionProgress(const MissionInfo& mission, std::string_view action)
{
    // The fields are built in a function given to Report, so the text lookups run only if Report
    // calls it. It captures by reference and is therefore valid only until this method returns.
    Report("mission", [&] {
        // A mission may come without a reward; the report then has an empty item and a quantity of
        // 0.
        const Ptr<RewardEntry>& reward = mission.rewardEntry;
        return ReportFields{{"action", action}, {"mission_system", mission.Data->Category}, {"mission_id", mission.ID},
            {"mission_name", mission.Data->Title()}, {"mission_description", mission.Data->Description()},
            {"ss_requirement", "any", mission.Type == MissionType::SS_Levelup},
            {"reward_item", reward ? ShardDataManager::GetLongKey(reward->itemID) : ""}, {"reward_quantity", reward ? reward->Amount : 0},
            {"condition_quantity", mission.Target}, {"condition_progress", mission.Progress}};
    });
}

void LKAnalyticsManager::SendDailyMissionProgression(
    int pointsEarned, int totalPoints, const std::string& completedMission, int league, int milestones)
{
    const Ptr<PlayerLeagueData> row = PlayerLeagueDataManager::Instance().GetData(std::to_string(league));
    // The most that a day can bring is the sum of the league's daily rewards: 10, 20 and 30 would
    // give 60. A league without a row gives 0.
    const int most = row ? std::accumulate(row->DailyMissionReward.begin(), row->DailyMissionReward.end(), 0) : 0;
    Report("daily_mission_progression",
        {{"daily_mission_points_earned", pointsEarned}, {"daily_mission_objective_completed_id", completedMission},
            {"total_daily_mission_points", totalPoints}, {"Max_daily_mission_points", most}, {"Daily_mission_set", nullptr},
            {"Milestone_completed", milestones}});
}

void LKAnalyticsManager::SendLeagueProgression(const Value& claimedMilestone)
{
    Report("league_progression", [&] {
        PlayerLeagueManager& league = PlayerInfoScript::League();
        // The first objective that asks for league points supplies the maximum. Objectives without
        // a Form are skipped, as the condition is read from it. A current league has to be set
        // before this is called.
        const Ptr<LeagueObjective> goal = league.currentPlayerLeague->ObjectiveList().Find([](const Ptr<LeagueObjective>& objective) {
            return objective->Form && objective->Form->LeagueObjectiveConditionEnum == LeagueObjectiveCondition::EarnLP;
        });
        // Source, current points and earned points are taken from the claimed milestone, while the
        // maximum and the level come from the player's league. If no objective matches, the
        // maximum is 0 and goes along with false.
        return ReportFields{{"action", "league_points_earned"}, {"league_point_source", claimedMilestone["milestone_id"]},
            {"current_league_points", claimedMilestone["current_league_points"]},
            {"league_point_earned", claimedMilestone["league_point_earned"]},
            {"max_league_points", goal ? goal->Form->ReqAmount : 0, bool(goal)}, {"league_level", league.CurrentLeagueLevel()}};
    });
}

void LKAnalyticsManager::SendLeagueObjectiveComplete(
    const std::string& objective, int before, int now, int required, bool claimed, bool allClaimed, int league)
{
    // The step is the difference of the two totals: from 2 to 5 with 5 required, 3 steps are
    // reported, 5 in total, and the objective as complete. The league number goes out twice, as ID
    // and as level.
    Report("league_progression", {{"action", "league_objective_step_completed"}, {"league_objective_id", objective}, {"league_id", league},
                                     {"league_objective_step_complete", now - before}, {"total_league_objective_step_completed", now},
                                     {"max_league_objectives_steps", required}, {"is_league_objective_complete", now == required},
                                     {"is_claimed", claimed}, {"is_league_up", allClaimed}, {"league_level", league}});
}

void LKAnalyticsManager::SendLaurelPointProgression(const std::string& track, int pointsEarned, int totalPoints, const std::string& source,
    std::optional<int> milestoneCompleted, int milestones, int maxMilestone)
{
    Report("laurel_point_progression",
        {{"laurel_points_earned", pointsEarned}, {"total_laurel_points_earned", totalPoints}, {"laurel_points_source", source},
            {"milestone_completed", milestoneCompleted ? Value(*milestoneCompleted) : Value()},
            {"cumulative_milestone_completed", milestones}, {"max_milestone", maxMilestone}, {"laurel_league_set", track}});
}
