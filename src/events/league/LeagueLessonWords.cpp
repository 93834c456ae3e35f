// What lessons about leagues do.
#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/LeagueRequests.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"

using LeagueLessons = TutorialController;

static constexpr const char* kRewardsOfLeagues = "frontEnd_league_up_rewards_info_popup";

static const LessonActions s_leagueActions{
    {"R42FocusOnLeagueTile",
        [](LeagueLessons& lessons, const std::string&) {
            LessonWords::Do(lessons, "AttachHandToObject(UI_FrontEnd_League_Objective_Tile_r42(Clone))");
        }},
    {"ShowRewardsPopupForTutorial",
        [](LeagueLessons&, const std::string&) {
            if (!PlayerInfoScript::League().isRetroactiveRewardClaimed) Multiplayer::ClaimRetroactiveReward()->Execute();
            UIManager::Instance()->QueuePush(kRewardsOfLeagues, New<ScreenInfo>());
        }},
    {"HideRewardsPopupForTutorial",
        [](LeagueLessons&, const std::string&) {
            if (TopScreenName() == kRewardsOfLeagues) UIManager::Instance()->TopScreen()->CloseScreen();
        }},
};
static const LessonConditions s_leagueConditions{
    // Something that the player has earned and not claimed yet.
    {"HasLeagueReward",
        [](const std::string&) {
            const Ptr<PlayerLeague>& league = PlayerInfoScript::League().currentPlayerLeague;
            return league && league->ObjectiveList().Any(
                                 [](const Ptr<LeagueObjective>& one) { return one->state == LeagueObjectiveState::Completed; });
        }},
    // One of the presents along the day's missions.
    {"HasPresentOfDay",
        [](const std::string&) {
            const Ptr<PlayerDailyMissionManager> missions = PlayerDailyMissionManager::GetDailyMissionManager();
            return missions && missions->IsAnyMilestoneClaimable();
        }},
};
