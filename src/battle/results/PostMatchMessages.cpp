// What the server says about a match: its start and its results.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/results/StartedMatch.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/PVERewards.h"
#include "core/ToLimited.h"
#include "engine/core/Guard.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "factions/FactionReports.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"

using Type = ICMPMessageType;

static ValueList ListOrEmpty(const Value& value) { return value.IsList() ? value.List() : ValueList(); }

// What is missing at the end of a message reads as null.
static ValueList Rest(MessageCursor data)
{
    ValueList values = {data.Current()};
    while (data.MoveNext()) values.push_back(data.Current());
    values.resize(std::max<size_t>(values.size(), 10));
    return values;
}

static void UpdateSuperstars(const Value& records)
{
    for (const Value& record : ListOrEmpty(records))
        Guarded("a superstar of a match", [&] { PlayerInfoScript::Resources().ProcessUpdateWrestler(record); });
}

static void ProcessStatMatch(Type type, MessageCursor data)
{
    constexpr int kSendsHome = -4010;
    ICMultiplayer& hub = *ICMultiplayer::Instance();
    if (ICMultiplayer::CodeOf(type) == kSendsHome) hub.StartRoutine(hub.BackToHomeScreenRoutine());
    if (ICMultiplayer::IsRefused(type)) return;
    ValueList superstars;
    for (const Value& record : ListOrEmpty(data.Current()))
        if (record.IsMap() && !record.Contains("css_rewards")) superstars.push_back(record);
    UpdateSuperstars(superstars);
    ReadStartOfMatch(ValueList{ValueList{int(type), 0, data.Current()}});
}

static void StoreFactionXP(const Value& earned)
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    progress.EarnedFactionXP = 0;
    if (AllianceManager::IsInFaction() && AllianceManager::Instance()->PlayerAlliance->XPtoNext() > 0)
        progress.EarnedFactionXP = earned ? earned.To<int>() : 0;
}

// ["pve", victory, superstars, rewards, progress, faction experience, contest rewards, progress in events, unused, mentor bonuses]
static void ReadCampaignResult(const ValueList& values, const Ref<PostMatchController_r16>& panel)
{
    Guarded("the progress of a match", [&] {
        if (!values[4].IsMap()) return;
        PlayerInfoScript::Progress().UpdatePVEAmbushDataEndMatch(values[4]);
        PlayerInfoScript::Progress().ParsePvEProgressForCSS(values[4]);
    });
    Guarded("the rewards of a match", [&] { ParsePVERewards(ListOrEmpty(values[3]), PVERewardSource::Match); });
    Guarded("the faction's experience", [&] { StoreFactionXP(values[5]); });
    if (!panel) return;
    panel->isVictory = values[1] && values[1].To<bool>();
    panel->pvpReward = nullptr;
    ParseCSSReward_R44(values[6], *panel);
    panel->CacheRBEProgressData(values[7]);
    if (values[9].IsMap()) panel->CacheMentorReward(values[9]);
    else panel->CheckCacheCSSMentorRewardAtEndBattle();
}

// The feud's own news follow once no request holds the screen.
static Routine QueueUnifiedUpdateAfterBattle()
{
    co_await Until([] { return !ICMultiplayer::Instance()->IsBlocked(); });
    if (LKGame_R50::HasInstance()) LKGame_R50::Instance()->isReceivedFFData = true;
}

// ["ff", victory, superstars, war score, its breakdown, contest rewards, progress in events, newer contest rewards, mentor bonuses]
static void ReadFeudResult(const ValueList& values, const Ref<PostMatchController_r16>& panel)
{
    PlayerInfoScript::Instance()->SaveLK();
    ICMultiplayer::Instance()->StartRoutine(QueueUnifiedUpdateAfterBattle());
    if (!panel) return;
    const ValueList superstars = ListOrEmpty(values[2]);
    const Ptr<PlayerState> fighter =
        LKGame_R50::HasInstance() && !LKGame_R50::Instance()->UserPlayers.empty() ? LKGame_R50::Instance()->UserPlayers[0] : nullptr;
    if (const Value* health = !superstars.empty() && fighter ? superstars[0].Find("CurrentHP") : nullptr) {
        panel->factionFeudPlayerHPDelta = health->To<int>() - fighter->HP();
        fighter->SetHP(health->To<int>());
    }
    panel->isVictory = values[1] && values[1].To<bool>();
    panel->pvpReward = nullptr;
    panel->matchWarScore = values[3] ? std::optional(ToLimited(values[3])) : std::nullopt;
    panel->scoreBreakdown = values[4];

    StartedMatch& start = StartOfMatch();
    if (values[6].IsMap()) {
        panel->CacheRBEProgressData(std::exchange(start.rbeProgressDataStartMatch_R48, {}));
        panel->CacheRBEProgressData(values[6]);
    }
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    const Ptr<CSSTourDataBase_R48> tour = feud && feud->curFactionFeud ? feud->curFactionFeud->GetCSSTourData() : nullptr;
    const Value atStart = std::exchange(start.cssRewardDataStartMatch_R44, {}),
                newerAtStart = std::exchange(start.cssRewardDataStartMatch_R48, {});
    const bool isNewer = (values[7].IsMap() && values[7].size() > 0) || (newerAtStart.IsMap() && newerAtStart.size() > 0);
    if (isNewer) {
        ParseCSSReward_R48(newerAtStart, *panel, tour);
        ParseCSSReward_R48(values[7], *panel, tour);
    } else {
        ParseCSSReward_R44(atStart.IsList() && atStart.size() > 0 ? atStart : values[5], *panel);
    }
    if (tour && !panel->GetAllCSSRewards().empty()) {
        panel->rbeIDForCSS = tour->rbeID;
        if (!isNewer) panel->CacheCSSIdentifierArr_R44(tour);
    }
    if (values[8].IsMap()) panel->CacheMentorReward(values[8]);
    else panel->CheckCacheCSSMentorRewardAtEndBattle();
}

static void ReadResult(const ValueList& values)
{
    LKAnalyticsManager::TrackFactionProgression("faction_xp_earned", "complete_battle");
    UpdateSuperstars(values[2]);
    const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController(); // none when the player has left the battle
    const std::string mode = values[0].IsText() ? values[0].Text() : "";
    if (mode == "pve") Guarded("the result of a match", [&] { ReadCampaignResult(values, panel); });
    else if (mode == "ff") Guarded("the result of a feud's match", [&] { ReadFeudResult(values, panel); });
    if (panel) panel->MatchResultReceived(); // also after a damaged result, or it would wait for ever
}

static void ProcessEndMatch(MessageCursor data)
{
    PlayerInfoScript::State().isPopulatedEndMatchData = true;
    ReadResult(Rest(data));
}

static void ProcessGetMatchResults(Type type, MessageCursor data)
{
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (hud) hud->SetMatchResultReceived();
    if (!ICMultiplayer::IsRefused(type)) return ReadResult(Rest(data));
    // Mostly it is only not ready yet. Asking again has an end, whatever the reason is; the wait for a result has none.
    if (hud) hud->CheckGetMatchResult(int(BattleConnectionManager_R50::Instance()->battleType));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::START_MATCH, ProcessStatMatch);
    hub.On(Type::END_MATCH, Granted(ProcessEndMatch));
    hub.On(Type::GET_MATCH_RESULTS, ProcessGetMatchResults);
});
