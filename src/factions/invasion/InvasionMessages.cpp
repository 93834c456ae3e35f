// What the server says about invasions. Battles are in InvasionBattleMessages.cpp.
#include "analytics/LKAnalyticsManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/system/Preferences.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionAppliers.h"
#include "factions/invasion/InvasionChannels.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEnergyRegenManager_R34.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"
#include "pvp/LKTournamentPlayerData.h"
#include "social/ChatChannelManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

using namespace ICMultiplayerEvent;
using Type = ICMPMessageType;
using Code = LarkspurErrorCode;

static Ref<FactionInvasionManager_R28> Invasions() { return FactionInvasionManager_R28::Instance(); }
static Ref<FactionInvasionTeamManager_R28> Teams() { return FactionInvasionTeamManager_R28::Instance(); }
static Ptr<InvasionMapData_R28> OwnMap() { return PlayerInfoScript::Instance()->invasionMapData_R28; }
static std::string Text(const Value& payload, const char* key) { return payload.IsMap() ? TFUtils::LoadString(payload, key, "") : ""; }
static std::string ChatOf(const Value& payload)
{
    return Text(payload, "team_id") + Text(payload, "invasion_id") + Text(payload, "season_id");
}

// ---- Refusals: each has an event, and some types a text for when nobody listens to it, or for any other code

static const struct {
    Type type;
    Code code;
    HubEvent<>& event;
} kRefusals[] = {
    {Type::JOIN_INVASION_TEAM, Code::INVASION_FINAL_NODE_CANNOT_BE_EMPTY, onJoinTeamFailedByLeaveTeamFailed},
    {Type::JOIN_INVASION_TEAM, Code::INVASIONJOINCLOSEDTEAM, onJoinTeamClosedError},
    {Type::JOIN_INVASION_TEAM, Code::INVASIONINVALIDPHASE, onInvasionInvalidPhaseError},
    {Type::JOIN_INVASION_TEAM, Code::INVASIONTEAMFULL, onJoinTeamFullError},
    {Type::LEAVE_INVASION_TEAM, Code::INVASION_FINAL_NODE_CANNOT_BE_EMPTY, onLeaveTeamFailedBySetFinalNode},
    {Type::LEAVE_INVASION_TEAM, Code::INVASIONINVALIDPHASE, onInvasionInvalidPhaseError},
    {Type::LEAVE_INVASION_TEAM, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::KICK_INVASION_TEAM_MEMBER, Code::INVASION_FINAL_NODE_CANNOT_BE_EMPTY, onKickPlayerFailedBySetFinalNode},
    {Type::KICK_INVASION_TEAM_MEMBER, Code::INVASIONINVALIDPHASE, onInvasionInvalidPhaseError},
    {Type::KICK_INVASION_TEAM_MEMBER, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::PROMOTE_INVASION_TEAM_LEADER, Code::INVASIONINVALIDPHASE, onInvasionInvalidPhaseError},
    {Type::PROMOTE_INVASION_TEAM_LEADER, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::PROMOTE_INVASION_TEAM_LEADER, Code::NOTENOUGHPRIVILEGES, onPlayerNotPrivileges},
    {Type::DEMOTE_INVASION_TEAM_PLAYER, Code::INVASIONINVALIDPHASE, onInvasionInvalidPhaseError},
    {Type::DEMOTE_INVASION_TEAM_PLAYER, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::OPEN_INVASION_TEAM_OUTSIDE, Code::INVASIONINVALIDPHASE, onInvasionInvalidPhaseError},
    {Type::OPEN_INVASION_TEAM_OUTSIDE, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::OPEN_INVASION_TEAM_OUTSIDE, Code::NOTENOUGHPRIVILEGES, onPlayerNotPrivileges},
    {Type::CLOSE_INVASION_TEAM_OUTSIDE, Code::INVASIONINVALIDPHASE, onInvasionInvalidPhaseError},
    {Type::CLOSE_INVASION_TEAM_OUTSIDE, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::CLOSE_INVASION_TEAM_OUTSIDE, Code::NOTENOUGHPRIVILEGES, onPlayerNotPrivileges},
    {Type::GET_ELEMENT_DATA_DETAIL, Code::INVASIONELEMENTDATANOTFOUND, onInvasionElementDataNotFound},
    {Type::GET_ELEMENT_DATA_DETAIL, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::GET_ELEMENT_DATA_DETAIL, Code::INVASIONSEASONDATANOTFOUND, onInvasionSeasonDataNotFound},
};

static constexpr struct {
    Type type;
    const char *title, *description;
} kOtherRefusals[] = {
    {Type::JOIN_INVASION_TEAM, "!!INVASION_JOIN_TEAM", "!!INVASION_POPUP_JOIN_TEAM_FAILED_DESCRIPTION"},
    {Type::LEAVE_INVASION_TEAM, "!!INVASION_LEAVE_TEAM", "!!INVASION_POPUP_LEAVE_TEAM_FAILED_DESCRIPTION"},
    {Type::KICK_INVASION_TEAM_MEMBER, "!!INVASION_TEAM_KICK", "!!INVASION_POPUP_KICK_PLAYER_FAILED_DESCRIPTION"},
    {Type::PROMOTE_INVASION_TEAM_LEADER, "!!INVASION_TEAM_PROMOTE", "!!INVASION_POPUP_PROMOTE_LEADER_FAILED_DESCRIPTION"},
    {Type::DEMOTE_INVASION_TEAM_PLAYER, "!!INVASION_TEAM_DEMOTE", "!!INVASION_POPUP_DEMOTE_LEADER_FAILED_DESCRIPTION"},
    {Type::OPEN_INVASION_TEAM_OUTSIDE, "!!INVASION_POPUP_TITLE_OPEN_TEAM", "!!INVASION_POPUP_OPEN_TEAM_FAILED_DESCRIPTION"},
    {Type::CLOSE_INVASION_TEAM_OUTSIDE, "!!INVASION_POPUP_TITLE_CLOSE_TEAM", "!!INVASION_POPUP_CLOSE_TEAM_FAILED_DESCRIPTION"},
};

// Whether the server has refused; then those who wait for it have been told.
static bool HasFailed(Type type, const Value& payload)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code >= 0) return false;
    if (type == Type::JOIN_INVASION_TEAM) onResubscribeOldTeamChannel();
    if (code == int(Code::NOTENOUGHPRIVILEGES))
        for (const auto& [kind, event] : {std::pair(Type::KICK_INVASION_TEAM_MEMBER, &onKickNotEnoughPrivileges),
                 std::pair(Type::DEMOTE_INVASION_TEAM_PLAYER, &onDemoteNotEnoughPrivileges)})
            if (kind == type && event->HasListeners()) {
                (*event)(Text(payload, "target_player_role"));
                return true;
            }
    for (const auto& refusal : kRefusals)
        if (refusal.type == type && int(refusal.code) == code && refusal.event.HasListeners()) {
            refusal.event();
            return true;
        }
    for (const auto& other : kOtherRefusals)
        if (other.type == type) onResponseError(ZQXLocalization::Get(other.title), ZQXLocalization::Get(other.description));
    return true;
}

// ---- Teams

static void GetTeamInfo(MessageCursor data)
{
    constexpr int kAllTeams = 5;
    if (data.Current().IsList() && Teams()) Teams()->GetAllTeamInfoResponseHandler(data.Current().List());
    onGetInvasionTeamInfoSuccess(kAllTeams);
}

static void GetSingleTeamInfo(MessageCursor data)
{
    const std::string id = Text(data.Current(), "team_id");
    if (!id.empty() && Teams()) Teams()->GetSingleTeamInfoResponseHandler(data.Current());
    onGetSingleInvasionTeamInfoSuccess(id.empty() ? -1 : InvasionTeamId(id).index);
}

static void JoinTeam(Type type, MessageCursor data)
{
    const Value& payload = data.Current();
    if (HasFailed(type, payload)) return;
    const std::string team = Text(payload, "team_id");
    if (Invasions()) {
        if (const Ptr<UserInvasionInfo_R28> own = Invasions()->userInvasion) {
            own->userTeam->Id = team;
            own->userTeam->factionID = InvasionTeamId(team).faction;
            own->userTeam->teamIndex = InvasionTeamId(team).index;
            own->userTeam->invasionID = Text(payload, "invasion_id");
        }
        Invasions()->RemoveAllUsedWrestlersFromGlobalList();
    }
    if (ChatChannelManager::HasInstance()) ChatChannelManager::Instance()->SubscribeToInvasionChatChannel(ChatOf(payload));
    onJoinTeamSuccess(team);
}

static void LeaveTeam(Type type, MessageCursor data)
{
    if (HasFailed(type, data.Current())) return;
    if (Invasions()) Invasions()->RemoveAllUsedWrestlersFromGlobalList();
    onLeaveTeamSuccess(ChatOf(data.Current()));
}

static void KickMember(Type type, MessageCursor data)
{
    if (!HasFailed(type, data.Current())) onKickInvasionTeamMemberSuccess(Text(data.Current(), "player_id"));
}
static void PromoteLeader(Type type, MessageCursor data)
{
    if (!HasFailed(type, data.Current())) onPromoteInvasionTeamLeaderSuccess(Text(data.Current(), "player_id"));
}
static void DemotePlayer(Type type, MessageCursor data)
{
    if (!HasFailed(type, data.Current())) onDemoteInvasionTeamPlayerSuccess();
}
static void OpenOrClose(Type type, MessageCursor data)
{
    if (!HasFailed(type, data.Current())) onChangeOutsideTeamConfig(TFUtils::LoadBool(data.Current(), "is_opened", false));
}

static void SearchTeam(Type type, MessageCursor data)
{
    if (!Teams()) return;
    if (ICMultiplayer::IsRefused(type)) Teams()->NoSearchedTeamResultHandler();
    else Teams()->SearchTeamResponseHandler(data.Current());
}

// The server has formed the teams anew.
static void ReformatTeam(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return TellRefusal(ICMultiplayer::CodeOf(type));
    if (const Ref<ChatChannelManager>& chats = ChatChannelManager::Instance()) {
        chats->UnsubscribeToInvasionChatChannel();
        chats->SubscribeToInvasionChatChannel(ChatOf(data.Current()));
    }
    if (Invasions()) Invasions()->invasionTeamReformated = true;
    OnInvationTeamReformated();
}

// ---- The invasion as a whole

template <class E>
static void ReadName(const Value& payload, const char* key, E& field)
{
    if (const std::optional<E> known = Parse<E>(Text(payload, key))) field = *known;
}

static void GetInvasionData(Type type, MessageCursor data)
{
    const Ref<FactionInvasionManager_R28> invasions = Invasions();
    const bool isRefused = ICMultiplayer::IsRefused(type);
    if (isRefused && invasions) invasions->curUpdateFlag = InvasionUpdateFlag::None;
    const Value payload = data.Current();
    if (!isRefused && invasions && payload.IsMap())
        Guarded("the data of an invasion", [&] {
            const auto user = New<UserInvasionInfo_R28>(payload);
            const auto faction = New<FactionInvasionInfo_R28>(payload);
            invasions->userInvasion = user;
            invasions->factionInvasion = faction;
            invasions->GetCurrentInvasionLeague(faction->pointSeason);
            invasions->GetInvasionReward();
            ReadName(payload, "invasion_state", invasions->currentServerState);
            invasions->invasionIDfromServer = TFUtils::LoadString(payload, "invasion_id", invasions->invasionIDfromServer);
            if (onGetInvasionDataSuccess.HasListeners()) {
                onGetInvasionDataSuccess(); // they read for whom it is
                invasions->curUpdateFlag = InvasionUpdateFlag::None;
            }
            invasions->UpdateInvasionChatChanel();
        });
    // Whatever has come: the faction's home waits for it.
    if (const Ref<FactionManager_r47>& home = FactionManager_r47::Instance()) {
        home->GetInvasionDoneButError = home->GetInvasionDoneButError || isRefused;
        home->GetInvasionDone = true;
    }
}

static void GetInvasionState(Type type, MessageCursor data)
{
    const Ref<FactionInvasionManager_R28> invasions = Invasions();
    if (!invasions) return;
    if (!ICMultiplayer::IsRefused(type)) {
        ReadName(data.Current(), "invasion_state", invasions->currentServerState);
        onGetInvasionStateSuccess(); // they read for whom it is
    }
    invasions->serverStateFlag = ServerStateFlag::None;
}

static void GoHome()
{
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->BackToHomeMenu();
}

static void ClaimReward(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) == int(Code::CANNOTCLAIMREWARD))
        return Tell("!!ERROR_INVASION_INVASIONUSERREWARDNOTFOUND_TITTLE", "!!ERROR_INVASION_INVASIONUSERREWARDNOTFOUND_CONTENT", &GoHome);
    if (ICMultiplayer::IsRefused(type)) return;
    const Value* reward = data.Current().IsMap() ? data.Current().Find("reward") : nullptr;
    if (reward && reward->IsMap() && Invasions() && Invasions()->userInvasion) Invasions()->userInvasion->userReward.ParseData(*reward);
    onClaimRewardSuccess();
}

static void GetLeaderboard(Type type, MessageCursor data)
{
    constexpr const char *kTitle = "!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_TITTLE",
                         *kBody = "!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_CONTENT";
    const bool isTop = type == Type::GET_INVASION_LEADERBOARD_TOP_LEAGUE;
    const int code = ICMultiplayer::CodeOf(type);
    if (code == int(Code::CANNOT_GET_100_TOP_LEAGUE)) return Tell(kTitle, kBody);
    if (code == int(Code::CANNOT_GET_100_MY_LEAGUE)) {
        const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
        const bool isRanking = top && top->m_PrefabShortName == "frontEnd_invasion_leaderboard_r28";
        return Tell(kTitle, kBody, isRanking ? Callback<>(Bind(top.get(), &UIScreen::CloseScreen)) : Callback<>(&GoHome));
    }
    if (ICMultiplayer::IsRefused(type) || !Invasions()) return;
    const Value& payload = data.Current();
    List<Ptr<FactionInvasionInfo_R28>>& factions = isTop ? Invasions()->listInvasionTopLeague : Invasions()->listInvasionMyLeague;
    factions.clear();
    if (const Value* rows = payload.Find(isTop ? "top_league" : "my_league"); rows && rows->IsList())
        for (const Value& row : rows->List()) Guarded("a faction of the season", [&] { factions.Add(New<FactionInvasionInfo_R28>(row)); });
    FactionInvasionManager_R28::SortLeagueRank(factions);
    int rank = 0, points = 0;
    SeasonRank league = SeasonRank::Bronze;
    if (const Value* own = payload.Find("my_rank"); own && own->IsMap()) {
        rank = TFUtils::LoadInt(*own, "rank", 0);
        points = TFUtils::LoadInt(*own, "point", 0);
        if (own->Contains("own_point"))
            Invasions()->seasonShare = {TFUtils::LoadInt(*own, "own_point", 0), TFUtils::LoadInt(*own, "prize_point", points),
                TFUtils::LoadInt(*own, "prize_rank", rank)};
        ReadName(*own, "league_type", league);
    }
    (isTop ? onGetTopLeagueDataSuccess : onGetMyLeagueDataSuccess)(rank, league, points);
}

static void ResetEnergy(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type) && data.Current().IsMap() && data.Current().Contains("id"))
        Preferences::SetText(InvasionEnergyRegenManager_R34::kWasReset, Text(data.Current(), "id"));
}

// ---- The map

// The strength with which the player goes into an invasion is reported once.
static void ReportStrength()
{
    constexpr const char* kReported = "INVASION_ID_KEY";
    const Ptr<InvasionDetailData> invasion = InvasionDetailDataManager_r28::Instance().GetCurrentInvasion();
    if (!invasion || Preferences::GetText(kReported) == invasion->invasionID) return;
    Preferences::SetText(kReported, invasion->invasionID);
    const Ptr<LKTournamentPlayerData> standing = ICMultiplayer::LastTournamentPlayerData();
    LKAnalyticsManager::SetProperty("elo_score", standing ? standing->elo : 0);
}

// A place belongs to its map. The one that the player fights for must outlast the map that was there before.
static void MoveToNewMap(Ptr<InvasionMapNodeSlotStateData>& slot, const InvasionMapData_R28& map)
{
    if (!slot) return;
    const InvasionMapNodeStateData& node = slot->NodeStateData;
    const Ptr<InvasionElementData_R28> city = map.GetInvasionElementData(node.ElementData.ElementID());
    slot = city ? city->GetDefenseSlotData(node.NodeID, slot->SlotID) : nullptr;
}

static void GetMapData(Type type, MessageCursor data)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code == int(Code::INVASIONSEASONDATANOTFOUND))
        return Tell("!!ERROR_INVASION_INVASIONSEASONDATANOTFOUND_TITTLE", "!!ERROR_INVASION_INVASIONSEASONDATANOTFOUND_CONTENT");
    if (code == int(Code::INVASIONUSERDATANOTFOUND))
        return Tell("!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_TITTLE", "!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_CONTENT");
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsMap()) return;
    const auto map = New<InvasionMapData_R28>();
    const auto before = std::exchange(PlayerInfoScript::Instance()->invasionMapData_R28, map); // its cities ask it for the teams
    map->ParseData(data.Current());
    MoveToNewMap(PlayerInfoScript::State().InvasionSlot, *map);
    if (Invasions()) Invasions()->GetObject().GetOrAddComponent<InvasionFactionChannelController>();
    if (Invasions() && Invasions()->userInvasion && Invasions()->currentServerState == InvasionState::Battle)
        Invasions()->GetObject().GetOrAddComponent<InvasionBattleChannelController>().Begin(Invasions()->userInvasion->userTeam->battleID);
    onGetMapDataSuccess();
    if (Invasions() && Invasions()->currentServerState == InvasionState::Battle) ReportStrength();
}

static void GetElementDetail(Type type, MessageCursor data)
{
    if (!HasFailed(type, data.Current())) onGetElementDataDetailSuccess();
}
static void GetResult(Type type, MessageCursor)
{
    if (!ICMultiplayer::IsRefused(type)) onGetInvasionResultSuccess();
}
static void GetBattleLogs(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) onGetBattleLogsSuccess(data.Current());
}

static void Ping(MessageCursor data)
{
    const Value& payload = data.Current();
    const int until = TFUtils::LoadInt(payload, "ping_time", 0);
    if (OwnMap()) OwnMap()->SetPing(TFUtils::LoadInt(payload, "team_position", 0), TFUtils::LoadInt(payload, "element_index", 0), until);
    onUpdatePingStatus(until);
}
static void RemovePing(MessageCursor)
{
    if (OwnMap()) OwnMap()->RemovePings();
    onRemovePingStatus();
}

static void GetSymbols(Type type, MessageCursor data)
{
    const Value* symbols = !ICMultiplayer::IsRefused(type) && data.Current().IsMap() ? data.Current().Find("symbols") : nullptr;
    if (symbols && symbols->IsList() && OwnMap()) OwnMap()->SetSymbols(symbols->List());
}

// Superstars come home from the map.
static void ReleaseWrestlers(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsList()) return;
    List<std::string> released;
    for (const Value& record : data.Current().List()) {
        const std::string id = Text(record, "WrestlerId");
        const Ptr<WrestlerItem> superstar =
            id.empty() ? nullptr : PlayerInfoScript::Resources().GetWrestler(WrestlerMappingLTSDataManager::Instance().GetShortKey(id));
        if (!superstar) continue;
        Guarded("a superstar that comes home", [&] { PlayerInfoScript::Resources().ProcessUpdateWrestler(record, superstar); });
        released.Add(std::string(superstar->Form->ID)); // the server may use the long one
    }
    if (Invasions()) Invasions()->RemoveUsedWrestlersFromGlobalList(released);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_INVASION_TEAM_INFO, Granted(GetTeamInfo));
    hub.On(Type::GET_SINGLE_INVASION_TEAM_INFO, Granted(GetSingleTeamInfo));
    hub.On(Type::JOIN_INVASION_TEAM, JoinTeam);
    hub.On(Type::LEAVE_INVASION_TEAM, LeaveTeam);
    hub.On(Type::KICK_INVASION_TEAM_MEMBER, KickMember);
    hub.On(Type::PROMOTE_INVASION_TEAM_LEADER, PromoteLeader);
    hub.On(Type::DEMOTE_INVASION_TEAM_PLAYER, DemotePlayer);
    hub.On(Type::OPEN_INVASION_TEAM_OUTSIDE, OpenOrClose);
    hub.On(Type::CLOSE_INVASION_TEAM_OUTSIDE, OpenOrClose);
    hub.On(Type::SEARCH_INVASION_TEAM_OUTSIDE, SearchTeam);
    hub.On(Type::INVASION_REFORMAT_TEAM, ReformatTeam);

    hub.On(Type::GET_INVASION_DATA, GetInvasionData);
    hub.On(Type::GET_INVASION_STATE, GetInvasionState);
    hub.On(Type::GET_INVASION_RESULT, GetResult);
    hub.On(Type::CLAIM_INVASION_REWARD, ClaimReward);
    hub.On(Type::GET_INVASION_LEADERBOARD_TOP_LEAGUE, GetLeaderboard);
    hub.On(Type::GET_INVASION_LEADERBOARD_MY_LEAGUE, GetLeaderboard);
    hub.On(Type::RESET_INVASION_ENERGY, ResetEnergy);

    hub.On(Type::GET_MAP_DATA, GetMapData);
    hub.On(Type::GET_ELEMENT_DATA_DETAIL, GetElementDetail);
    hub.On(Type::INVASION_BATTLE_LOGS, GetBattleLogs);
    hub.On(Type::INVASION_PING_SIGNAL, Granted(Ping));
    hub.On(Type::INVASION_REMOVE_PING_SIGNAL, Granted(RemovePing));
    hub.On(Type::GET_SYNDICATES_SYMBOL, GetSymbols);
    hub.On(Type::INVASION_RELEASE_WRESTLER, ReleaseWrestlers);
});
