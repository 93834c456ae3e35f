// The league and all that belongs to it: missions of the day, objectives, the month's track.
#include "analytics/LKAnalyticsManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "events/calendar/HomeDailyRewardButton_R52.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/missions/MissionReports.h"
#include "events/SeasonEvents.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"

using Type = ICMPMessageType;

// Objectives that can be claimed, or a new league that the player has not looked at.
static void UpdateLeagueBadges(BadgingSystemManager_R48& badges)
{
    badges.SetBadgeState(BadgeGroup::League, "LeagueObjective", badges.CheckLeagueBadge(int(LeagueTarget::LeagueObjective)));
    const bool any = badges.CheckLeagueBadge(int(LeagueTarget::All));
    badges.SetBadgeState(BadgeGroup::League, "League", any);
    ICMultiplayerEvent::onLeagueBadgeChanged(any);
}
static void UpdateTrackBadges(BadgingSystemManager_R48& badges)
{
    badges.UpdateManagerRewardBadges();
    ICMultiplayerEvent::onManagerRewardBadgeChanged(badges.CheckManagerRewardBadge(int(ManagerRewardTarget::All)));
}

// ---- News

static bool IsPlayerKnown() { return !SpindleSessionManager::HasInstance() || SpindleSessionManager::Instance()->IsPlayerDataInitDone; }

static void ApplyLeagueData(const Value& data)
{
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ShouldWaitForLeagueData = false;
    const bool isNew = data.IsMap() && !data.Map().empty();
    if (isNew) PlayerInfoScript::League().UpdateLeagueData(data, false);
    HomeDailyRewardButton_R52::Refresh();
    if (!isNew) return ICMultiplayerEvent::onLeagueDataIsNotUpdated();
    LKAnalyticsManager::SetProperty("league_level", PlayerInfoScript::League().CurrentLeagueLevel());
    ICMultiplayerEvent::onLeagueDataUpdated();
}
static Routine ApplyLeagueDataLater(Value data)
{
    co_await Until(&IsPlayerKnown);
    ApplyLeagueData(data);
}
static void OnGetLeagueData(Type type, MessageCursor data)
{
    // Refused, it brings nothing new: those who wait go on with what the device has kept.
    const Value news = ICMultiplayer::IsRefused(type) ? Value() : data.Current();
    if (IsPlayerKnown()) ApplyLeagueData(news); // at once: the claim that has changed it is the next message
    else ICMultiplayer::Instance()->StartRoutine(ApplyLeagueDataLater(news));
}

static void OnPlayerLeagueChanged(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsMap()) return;
    PlayerInfoScript::League().UpdateLeagueData(data.Current(), true);
    LKAnalyticsManager::SetProperty("league_level", PlayerInfoScript::League().CurrentLeagueLevel());
    ICMultiplayerEvent::onLeagueDataUpdated();
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    UpdateLeagueBadges(*badges);
    UpdateTrackBadges(*badges);
}

static void OnDailyMissionChanged(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsMap()) return;
    PlayerInfoScript::League().UpdateDailyMission(data.Current());
    ICMultiplayerEvent::onLeagueDataUpdated();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        ICMultiplayerEvent::onDailyMissionBadgeChanged(badges->UpdateDailyMissionBadges());
}

// ---- Claims. What they change has come with the league's data, just before.

static void OnClaimDailyMission(Type type, MessageCursor)
{
    if (ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::onDailyMissionClaimFailed();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        ICMultiplayerEvent::onDailyMissionBadgeChanged(badges->UpdateDailyMissionBadges());
}

static void OnClaimDailyMilestone(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::onDailyMissionClaimFailed();
    LKAnalyticsManager::SendLeagueProgression(data.Current());
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    ICMultiplayerEvent::onDailyMissionBadgeChanged(badges->UpdateDailyMissionBadges());
    UpdateTrackBadges(*badges);
}

static void OnClaimObjectiveReward(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::onObjectiveClaimFailed();
    if (const Value& claim = data.Current(); claim.IsMap()) {
        const std::string id = TFUtils::LoadString(claim, "objective_id", "");
        const int league = TFUtils::LoadInt(claim, "league_id", 0);
        if (const Ptr<LeagueObjectiveData> row = LeagueObjectiveDataManager::Instance().GetData(id); row && league)
            LKAnalyticsManager::SendLeagueObjectiveComplete(id, row->ReqAmount, row->ReqAmount, row->ReqAmount, true, true, league);
    }
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) UpdateLeagueBadges(*badges);
}

// A belt that was drawn is shown; of all others the page has told before.
static void ShowBelts(const Value& texts)
{
    if (!texts.IsList()) return;
    for (const Value& text : texts.List())
        Guarded("a belt of the track", [&] {
            if (const Ptr<RewardEntry> belt = RewardEntry::GachaResultToRewardEntry_r25(Json::Parse(text.Text())))
                BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(belt);
        });
}

static void OnClaimLaurelRewardsData(MessageCursor data)
{
    ShowBelts(data.Current());
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    UpdateTrackBadges(*badges);
    ICMultiplayerEvent::onManagerRewardLootBadgeChanged(badges->CheckGachaForLootButton());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_PLAYER_LEAGUE_DATA, OnGetLeagueData);
    hub.On(Type::PLAYER_LEAGUE_CHANGE, OnPlayerLeagueChanged);
    hub.On(Type::DAILY_MISSION_CHANGE, OnDailyMissionChanged);
    hub.On(Type::CLAIM_DAILY_MISSION, OnClaimDailyMission);
    hub.On(Type::CLAIM_DAILY_MILESTONE, OnClaimDailyMilestone);
    hub.On(Type::CLAIM_OBJECTIVE_REWARD, OnClaimObjectiveReward);
    hub.On(Type::CLAIM_LAUREL_REWARD, Granted(OnClaimLaurelRewardsData));
    hub.On(Type::CLAIM_RETROACTIVE_REWARD, ICMultiplayer::ReportRefusal);
});
