// What the server says about the start and the end of a battle in a tournament.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/results/StartedMatch.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "factions/FactionReports.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/MatchChannel.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/popups/SimplePopupController.h"

using Type = ICMPMessageType;

static bool HasKeys(const Value& record) { return record.IsMap() && record.size() > 0; }

// ---- The start

static void ProcessVersusStartBattle(Type type, MessageCursor data)
{
    constexpr int kShielded = -36021;
    const Value& record = data.Current();
    const int code = ICMultiplayer::CodeOf(type);
    if (ICMultiplayer::IsRefused(type))
        return ICMultiplayerEvent::onVersusStartBattleFailure(code, code == kShielded ? TFUtils::LoadInt(record, "sc", 0) : 0);
    ICMultiplayerEvent::onVersusStartBattleSuccess(record);
    if (record.IsMap()) ReadStartOfMatch(ValueList{ValueList{int(type), code, ValueList{record}}});
}

// ---- The end

static LKBattleReward ParseMatchResults(const Value& record)
{
    const auto number = [&](const char* key) { return TFUtils::LoadInt(record, key, 0); };
    return {.eloDelta = number("elo_delta"),
        .elo = number("elo"),
        .opponentEloDelta = -number("elo_delta"),
        .opponentElo = number("opponent_elo"),
        .xp = number("xp"),
        .vscDelta = number("vsc_delta"),
        .extraHealth = number("extra_health")};
}

// What contests, events and mentors add: promised when the battle began, or told now.
static void ReadBonuses(const ValueList& values, PostMatchController_r16& panel)
{
    StartedMatch& start = StartOfMatch();
    if (values[4].IsMap()) {
        panel.CacheRBEProgressData(std::exchange(start.rbeProgressDataStartMatch_R48, {}));
        panel.CacheRBEProgressData(values[4]);
    }
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const Ptr<CSSTourDataBase_R48> tour = hub && hub->CurrentTournament ? hub->CurrentTournament->GetCSSTourData(false) : nullptr;
    const Value atStart = std::exchange(start.cssRewardDataStartMatch_R44, {}),
                newerAtStart = std::exchange(start.cssRewardDataStartMatch_R48, {});
    const bool isNewer = HasKeys(values[5]) || HasKeys(newerAtStart);
    if (isNewer) {
        ParseCSSReward_R48(newerAtStart, panel, tour);
        ParseCSSReward_R48(values[5], panel, tour);
    } else {
        ParseCSSReward_R44(atStart.IsList() && atStart.size() > 0 ? atStart : values[3], panel);
    }
    if (tour && !panel.GetAllCSSRewards().empty()) {
        panel.rbeIDForCSS = tour->rbeID;
        if (!isNewer) { // the newer ones tell how often they have paid
            panel.CacheCSSIdentifierArr_R44(tour);
            tour->IncreaseAttemptedNumber({});
        }
    }
    if (values[6].IsMap()) panel.CacheMentorReward(values[6]);
    else panel.CheckCacheCSSMentorRewardAtEndBattle();
}

// [victory, superstars, reward, contest rewards, progress in events, newer contest rewards, mentor bonuses]
static void ReadEndOfBattle(const ValueList& values)
{
    PlayerInfoScript::State().isPopulatedEndPVPMatchData = true;
    LKAnalyticsManager::TrackFactionProgression("faction_xp_earned", "complete_battle");
    if (values[1].IsList())
        for (const Value& record : values[1].List())
            Guarded("a superstar of a match", [&] { PlayerInfoScript::Resources().ProcessUpdateWrestler(record); });
    const Ptr<LKBattleReward> reward = New<LKBattleReward>(ParseMatchResults(values[2]));
    ICMultiplayer::lastPVPBattleReward = reward;
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (hub && hub->CurrentTournamentPlayerData) hub->CurrentTournamentPlayerData->UpdateRewardData(reward->eloDelta, reward->vscDelta);

    if (const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController()) {
        panel->isVictory = values[0] && values[0].To<bool>();
        panel->pvpReward = reward;
        Guarded("the bonuses of a match", [&] { ReadBonuses(values, *panel); });
        panel->MatchResultReceived();
    }
    MatchChannelUnsubscribe();
}

// The battle does not count. The server may have kept what it had cost.
static void ShowRefusedEnd(const Value& record)
{
    std::string key = "!!R48_PVPERROR_";
    if (record.IsMap() && (record.Contains("wrestlers") || record.Contains("playable"))) {
        if (const Value* superstars = record.Find("wrestlers"))
            Guarded("the superstars of a match", [&] { PlayerInfoScript::Resources().RollbackWrestlerOnEndMatchError(*superstars); });
        const bool goesOn = TFUtils::LoadInt(record, "playable", 0) == 1;
        key = std::string("!!R48_MATCHENDERROR_RESPONSEERROR_") + (goesOn ? "CONTINUE_" : "NOCONTINUE_");
    }
    const auto leave = [] {
        if (const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance()) hud->MatchEndErrorHandler();
    };
    if (const Ref<SimplePopupController> popup = SimplePopupController::Instance())
        popup->ShowMessage(ZQXLocalization::Get(key + "TITLE"), ZQXLocalization::Get(key + "DESC"), leave,
            ZQXLocalization::Get(key + "BUTTON"), SimplePopupController::PopupPriority::ServerError);
}

static void ProcessVersusEndBattle(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ShowRefusedEnd(data.Current());
    ValueList values = {data.Current()};
    while (data.MoveNext()) values.push_back(data.Current());
    values.resize(std::max<size_t>(values.size(), 7)); // what is missing at the end reads as null
    ReadEndOfBattle(values);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::VERSUS_START_BATTLE, ProcessVersusStartBattle);
    hub.On(Type::VERSUS_END_BATTLE, ProcessVersusEndBattle);
});
