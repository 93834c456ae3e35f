// What the server says of contests.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MainMenuController.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "events/contests/R44ShardAnim.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "factions/boss/FactionBossRBE.h"
#include "factions/FactionEvents.h"
#include "gacha/GrabBagMessages.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

using Type = ICMPMessageType;
using Rewards = List<Ptr<RewardEntry>>;

static RBEManager& Contests() { return *RBEManager::Instance(); }

static bool IsRefused(Type type) { return ICMultiplayer::CodeOf(type) != 0; }

// ---- Progress and ranks

// The contests first, so that the progress finds them. A reply without a list of records leaves all as it is.
static void ProcessGetRulesBasedEventsProgress(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    const Value progresses = data.Current();
    if (data.MoveNext()) Contests().ParseRBEUpcoming(data.Current());
    if (data.MoveNext()) Contests().ParseFactionRBENotJoined(data.Current());
    if (data.MoveNext()) Contests().UpdateLeagueTriggerRBE(data.Current());
    Contests().ParseRBEProgress(progresses);
}

static void ProcessGetRulesBasedEventProgress(Type type, MessageCursor data)
{
    if (IsRefused(type) || !data.Current().IsText()) return;
    const std::string eventId = data.Current().Text();
    if (data.MoveNext()) Contests().ParseSingleRBEProgress(eventId, data.Current());
}

static void ProcessGetRulesBasedEventsProgress_Update(Type type, MessageCursor data)
{
    if (!IsRefused(type)) Contests().ParseRBEProgress_Update(data.Current());
}
static void ProcessGetRulesBasedEventLeaderboard(Type type, MessageCursor data)
{
    if (!IsRefused(type)) Contests().ParseRBELeaderboards(data.Current());
}
static void ProcessGetRulesBasedEventLeaderboardFaction(Type type, MessageCursor data)
{
    if (!IsRefused(type)) Contests().ParseRBELeaderboardsFaction(data.Current());
}

// The first value says nothing.
static void ProcessRulesBasedEventPointMethodProgress(Type type, MessageCursor data)
{
    if (IsRefused(type) || !data.MoveNext()) return;
    const Value& attempts = data.Current();
    if (attempts.IsList() && attempts.size() >= 2)
        Contests().ParseRBEPointMethodAttemptProgress(attempts[0].To<std::string>(), attempts[1]);
}

// ---- Rewards

// They come as JSON texts; one that cannot be read is left out.
template <class Read>
static void ForEachRecord(const Value& texts, Read read)
{
    if (!texts.IsList()) return;
    for (const Value& text : texts.List())
        Guarded("a reward of a contest", [&] {
            const Value record = text.IsText() ? Json::Parse(text.Text()) : text;
            if (record.IsMap()) read(record);
        });
}

static void AddRewards(Rewards& rewards, const Value& texts)
{
    ForEachRecord(texts, [&](const Value& record) {
        if (const Ptr<RewardEntry> reward = RewardEntry::GachaResultToRewardEntry(record)) rewards.Add(reward);
    });
}
static void AddRewardsOfBags(Rewards& rewards, const Value& texts)
{
    ForEachRecord(
        texts, [&](const Value& record) { rewards.Add(GrabBagOpenDataToRewardEntry(GrabBagOpenData(record, /*keepRecord*/ true))); });
}

static void AddBeltsAndRunes(const Value& texts)
{
    const Ptr<BeltRuneManager_R39>& owned = BeltRuneManager_R39::GetBeltRuneManager();
    bool hasNew = false, changesRoster = false;
    ForEachRecord(texts, [&](const Value& record) {
        constexpr int kBelt = 1;
        const int kind = TFUtils::LoadInt(record, "Type", 0);
        if (kind == kBelt) owned->AddBeltItem(New<BeltItem_R39>(record), /*isNew*/ true, /*dispatchRosterBadge*/ false);
        else if (kind == int(RuneType::Buff) || kind == int(RuneType::Skill))
            owned->AddRuneItem(New<RuneItem_R39>(record), /*earning*/ true, /*isNew*/ true, /*dispatchRosterBadge*/ false);
        else return;
        hasNew = true;
        changesRoster |= kind != int(RuneType::Buff);
    });
    if (!hasNew) return;
    owned->ResetBeltFilterTemp();
    owned->UpdateLocalCacheAfterUpdatingBR();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance(); badges && changesRoster)
        badges->DispatchRosterBadgeChanged(0);
}

static void ShowClaimed(const List<Ptr<RBEMilestoneEntry>>& milestones, const Rewards& rewards)
{
    if (!UIManager::HasInstance()) return;
    UIManager::Instance()->QueuePush("frontEnd_rbe_claimed_milestone_reward_r44",
        New<ScreenInfo>(ScreenInfo{{"list_claimed", milestones}, {"list_grabbag_rewards", rewards}}), /*showOnTop*/ true);
}

static void ProcessClaimRulesBasedEventMilestoneReward(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    const std::string eventId = data.Current().IsNull() ? "" : data.Current().To<std::string>();
    if (!data.MoveNext() || data.Current().IsNull()) return;
    if (data.MoveNext()) AddBeltsAndRunes(data.Current());
    Rewards rewards;
    if (data.MoveNext()) AddRewardsOfBags(rewards, data.Current());
    if (const Ptr<RBEUser> progress = Contests().GetRBEUser(eventId)) ShowClaimed(std::exchange(progress->MilestoneWillClaim, {}), rewards);
}

static void ProcessClaimAllRBEReward(Type type, MessageCursor data)
{
    if (IsRefused(type) || !data.Current().IsMap()) return;
    const Value reply = data.Current();
    Rewards rewards;
    for (const char* key : {"leaderboard_rewards", "milestone_rewards", "css_rewards"})
        if (const Value* texts = reply.Find(key)) AddRewards(rewards, *texts);
    for (const char* key : {"grab_bag", "lb_grab_bag"})
        if (const Value* texts = reply.Find(key)) AddRewardsOfBags(rewards, *texts);
    if (const Ptr<RBEUser> progress = Contests().GetRBEUser(TFUtils::LoadString(reply, "event_id", ""))) {
        progress->ClaimedSS = true;
        progress->HasClaimableLB = false;
        progress->ClaimableMilestones.clear();
        progress->ClaimableMilestonesList.clear();
    }
    if (Contests().ShouldShowClaimRewardAnim) ShowClaimed({}, rewards);
}

static void ProcessClaimCSS(Type type, MessageCursor data)
{
    if (IsRefused(type)) {
        Tell("!!R44_ERROR_CLAIMERRORTITLE", ZQXLocalization::Get("!!R44_ERROR_CLAIMERRORBODY"));
        return;
    }
    Value reward = ValueMap();
    if (!data.Current().IsMap()) return;
    const Value reply = data.Current();
    if (const Value* texts = reply.Find("css_rewards"); texts && texts->IsList() && texts->size() > 0)
        ForEachRecord(ValueList{(*texts)[0]}, [&](const Value& record) { reward = record; });
    R44ShardAnim::ShowClaimFreeSS(TFUtils::LoadInt(reply, "css_status", 0), reward);
}

// ---- News of points

// In a battle against a boss the results show it; the first news counts.
static void TellBossBattle(const Value& toast)
{
    if (!BattleConnectionManager_R50::IsBossBattleMode() || !LKGame_R50::HasInstance() || !SceneFlowManager::InBattleScene()) return;
    const std::string eventId = toast["event_id"].Text();
    const Ptr<RBEEventData> event = RBEEventDataManager::Instance().GetData(eventId);
    if (!event) return;
    const int added = TFUtils::LoadInt(toast, "added", 0);
    Ptr<FactionBossRBE>& kept = LKGame_R50::Instance()->factionBossRewardRBE;
    if (!kept)
        kept = New<FactionBossRBE>(
            FactionBossRBE{eventId, New<RewardEntry>(event->CurrencyID, added), TFUtils::LoadInt(toast, "current", 0), added});
    ICMultiplayerEvent::OnUpdateFactionBossRBE(kept);
}

static void ProcessHandleRBEToastResponse(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0 || !data.Current().IsList()) return;
    ValueList toasts = data.Current().List();
    toasts.RemoveIf([](const Value& toast) { return !toast.IsMap() || TFUtils::LoadString(toast, "event_id", "").empty(); });
    if (toasts.empty()) return;
    Map<std::string, int64_t> scores;
    for (const Value& toast : toasts) {
        const int64_t score = TFUtils::LoadLong(toast, "current", 0);
        scores.Set(toast["event_id"].Text(), score);
        if (const Ptr<RBEUser> progress = Contests().GetRBEUser(toast["event_id"].Text())) progress->localPointFromToast = int(score);
    }
    TellBossBattle(toasts.back());
    Contests().TrackRBEMilestone(scores);
    if (MainMenuController::HasInstance() && TopMenuController::HasInstance()) TopMenuController::Instance()->UpdateRBE();
    if (!SceneFlowManager::InFrontEnd()) {
        Contests().shouldShowRBEToast = true;
        Contests().dataForToast = toasts;
        return;
    }
    for (const Value& toast : toasts) ToastController::ShowProgressToast(R26_ProgressToastType::RBE, toast);
    if (BadgingSystemManager_R48::HasInstance()) BadgingSystemManager_R48::Instance()->DispatchRBEBadgeChanged(int(RBETarget::All));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_RULES_BASED_EVENTS_PROGRESS, ProcessGetRulesBasedEventsProgress);
    hub.On(Type::GET_RULES_BASED_EVENT_PROGRESS, ProcessGetRulesBasedEventProgress);
    hub.On(Type::UPDATE_RULES_BASED_EVENTS, ProcessGetRulesBasedEventsProgress_Update);
    hub.On(Type::GET_RULES_BASED_EVENT_LEADERBOARD, ProcessGetRulesBasedEventLeaderboard);
    hub.On(Type::GET_RULES_BASED_EVENT_FACTION_LEADERBOARD, ProcessGetRulesBasedEventLeaderboardFaction);
    hub.On(Type::GET_RULES_BASED_EVENT_PM_PROGRESS, ProcessRulesBasedEventPointMethodProgress);
    hub.On(Type::CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD, ProcessClaimRulesBasedEventMilestoneReward);
    hub.On(Type::CLAIM_ALL_REWARD, ProcessClaimAllRBEReward);
    hub.On(Type::CLAIM_CSS, ProcessClaimCSS);
    hub.On(Type::RBE_TOAST, ProcessHandleRBEToastResponse);
    hub.On(Type::ATTAIN_RULES_BASED_EVENTS_PROGRESS, ICMultiplayer::ReportRefusal); // a new level there; the progress comes by itself
});
