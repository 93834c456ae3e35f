#include "battle/session/BattleConnectionManager_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/BattleReports.h"
#include "battle/preparation/LineUp.h"
#include "battle/results/RewardManager.h"
#include "battle/session/BattleInfo.h"
#include "battle/session/BattleMessages.h"
#include "campaign/ChapterData.h"
#include "campaign/map/NextQuest.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Clock.h"
#include "events/returning/RCManager_R55.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "net/ICMPMessageType.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "net/SQSettings.h"
#include "pvp/VersusEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEBattleData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/steps/GuidedBattle.h"

// A battle is asked for with a request; its answer says where the battle server waits, and with which token.

using BattleType = BattleConnectionManager_R50::BattleType;

// Where a battle waits.
struct BattleServerInfo {
    std::string server_address, token, battle_id, battle_domain;
};

// In place of an empty line-up, and without an active quest: the first battle of a new player.
static constexpr char kFirstChapter[] = "league_QXN", kFirstBook[] = "QXN", kFirstQuest[] = "FTUE_3Battle_1_1";
static constexpr char kNetworkError[] = "networkError";
static constexpr float kPingInterval = 1, kLongestSilence = 5; // s

static const char* PathOf(BattleType type)
{
    switch (type) {
    case BattleType::Versus: return "lk_battle/start_versus_match/";
    case BattleType::Stipulation: return "lk_battle/start_stipulation_match/";
    case BattleType::BossMode: return "lk_battle/start_boss_battle/";
    case BattleType::Pvp:
    case BattleType::Pve:
    case BattleType::Factionfued: return "lk_battle/start_match/";
    }
    return "";
}

std::string BattleConnectionManager_R50::PlayerId()
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    return session && session->ThePlayer ? session->ThePlayer->playerId : "";
}

// ---- What the request tells

static Value TrainersOf(const Ptr<WrestlerItem>& superstar)
{
    ValueList ids;
    if (superstar)
        for (const std::string& id : superstar->GetTrainerIDs()) ids.Add(id);
    return ids;
}

// Each superstar with the ids of its entourage, as JSON.
static std::string WithTrainers(const List<std::string>& superstarIds)
{
    const Value entourages = ValueMap();
    for (const std::string& id : superstarIds) entourages.Set(id, TrainersOf(PlayerInfoScript::Resources().GetWrestler(id)));
    return Json::Write(entourages);
}

static std::string LineUpWithTrainers()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.PlayerWrestlers.empty() || !state.PlayerWrestlers[0])
        return Json::Write(ValueMap{{std::string_view(GameConstants::FIRST_SUPERSTAR_ID), ValueList{"", "", "", ""}}});
    List<std::string> ids;
    for (size_t slot = 0; slot < state.PlayerWrestlers.size() && slot < state.OpponentWrestlers.size(); ++slot)
        if (state.PlayerWrestlers[slot] && state.OpponentWrestlers[slot] && state.PlayerWrestlers[slot]->Form)
            ids.Add(std::string(state.PlayerWrestlers[slot]->Form->ID));
    return WithTrainers(ids);
}

static std::string ArrayToJson(const List<std::string>& texts)
{
    ValueList list;
    for (const std::string& text : texts) list.Add(text);
    return Json::Write(list);
}

Value BattleConnectionManager_R50::GetBattleHeaderData(BattleType type)
{
    if (type == BattleType::Versus) return versusBattleInfo;
    if (type == BattleType::Stipulation) return stipulationBattleInfo;
    const Ptr<BossEventData> event = BossEventManager::Instance() ? BossEventManager::Instance()->currentBossEvent : nullptr;
    if (type == BattleType::BossMode)
        return ValueMap{{"user_id", PlayerId()}, {"battle_data", GetBattleInfoData(true)}, {"boss_info", GetBossInfoData(nullptr)},
            {"event_id", event ? event->ID : ""}};

    const GameStateData& state = PlayerInfoScript::State();
    const LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    const std::string chapterId = chapter ? std::string(chapter->ID) : "", bookId = chapter ? std::string(chapter->BookID()) : "";
    return ValueMap{{"wrestler_ids", LineUpWithTrainers()}, {"match_type", state.IsFactionFeud ? "ff" : "pve"},
        {"difficulty", LineUp::IsOfMap() ? player.GameDifficulty : 0}, {"league_id", quest ? chapterId : kFirstChapter},
        {"book_id", !quest           ? kFirstBook
                    : bookId.empty() ? "Default"
                                     : bookId},
        {"quest_id", quest ? quest->ID : kFirstQuest}, {"consumable_ids", ArrayToJson(FBLobbyManager_R53::GetSelectedConsumablesID())},
        {"battle_data", GetBattleInfoData(false)}};
}

std::string BattleConnectionManager_R50::GetBattleInfoData(bool isBossMode)
{
    if (isBossMode) return GetBossModeInfo();
    BattleInfo info;
    info.PopulateBattleInfoData();
    return info.ToJson();
}

void BattleConnectionManager_R50::SetVersusBattleData(const std::string& tourneyId, const std::string& opponentId,
    const List<std::string>& superstarIds, bool isRevenge, const std::string& revengeMatchId)
{
    versusBattleInfo = ValueMap{{"tourney_id", tourneyId}, {"opponent_id", opponentId}, {"wrestler_ids", WithTrainers(superstarIds)},
        {"is_revenge_match", isRevenge}, {"revenge_match_id", revengeMatchId}, {"battle_data", GetBattleInfoData(false)}};
}

void BattleConnectionManager_R50::SetStipulationBattleData(const List<std::string>& superstarIds, int difficulty,
    const std::string& leagueId, const std::string& questId, const List<std::string>& consumableIds, const Value& rewardBoosts)
{
    const Value fields =
        ValueMap{{"unique_id", PlayerInfoScript::Books().currentBook}, {"chapter_id", leagueId.empty() ? "Default" : leagueId},
            {"quest_id", questId}, {"difficulty", difficulty}, {"wrestler_ids", WithTrainers(superstarIds)},
            {"battle_data", GetBattleInfoData(false)}, {"consumable_ids", ArrayToJson(consumableIds)}, {"league_id", leagueId}};
    if (rewardBoosts) fields.Set("reward_boost_properties", Json::Write(rewardBoosts));
    stipulationBattleInfo = fields;
}

// ---- The request

// A new player has chosen nobody yet.
static void SetUpFirstBattle()
{
    const auto& battles = NewbieModularFTUEBattleDataManager::Instance().GetDatabase();
    const bool isSetUp = PlayerInfoScript::State().CurrentActiveQuest || NewbieModularFTUEController::IsModularFTUECompleted();
    if (!isSetUp && !battles.empty()) GuidedBattle::SetUp(*battles[0]);
}

// The first battle may be due before the player's superstars are there. Server and display would then count different moves.
static Routine AwaitFirstSuperstar()
{
    constexpr double kLongest = 5; // s
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<WrestlerItem> standIn = state.PlayerWrestlers[0];
    if (!standIn || standIn->IsPlayerOwned || !standIn->Form || NewbieModularFTUEController::IsModularFTUECompleted()) co_return;
    for (const double end = Clock::Real() + kLongest; Clock::Real() < end; co_await NextFrame())
        if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestler(standIn->Form->ID)) {
            state.PlayerWrestlers[0] = owned;
            co_return;
        }
}

void BattleConnectionManager_R50::OnRequestConnectToServer(const BusMessage& message)
{
    battleType = message.data.Get(BattleType::Pve);
    SetUpFirstBattle();
    ResetVariables();
    RewardManager::mQuestRewards = {}; // not every kind of match tells its own
    isConnectingToServer = true;
    StartRoutine(isUsingLocalServer ? RequestLocalBattle() : RequestBattle());
}

Routine BattleConnectionManager_R50::RequestBattle()
{
    co_await AwaitFirstSuperstar();
    const bool isDev = serverType == ServerType::Dev && !SQSettings::DEV_SERVER_URL().empty();
    const std::string url = (isDev ? SQSettings::DEV_SERVER_URL() : SQSettings::SERVER_URL()) + PathOf(battleType);
    const double started = Clock::Real();
    Ptr<SpindleResponseData> reply;
    try {
        reply = co_await SpindleNetworkManager::Instance()->SendRequest(
            url, SpindleNetworkManager::Method::Post, GetBattleHeaderData(battleType));
    } catch (const NoReply&) {
    } catch (const std::exception&) {
        ReportException("the request for a battle");
    }
    if (!reply) co_return OnStartFailed(kNetworkError);
    OnStartReply(url, Clock::Real() - started, *reply);
    LKAnalyticsManager::TrackBattleStartEvent(GetBattleInfoData(false), battleStagingServerAddress);
}

void BattleConnectionManager_R50::OnStartFailed(const std::string& error)
{
    isConnectingToServer = false;
    SendEventMessage(ServerActions::Error, error);
}

// The record with the address may lie anywhere in the messages of the reply. With several, the last one counts.
static void FindPlace(const Value& value, std::optional<BattleServerInfo>& place)
{
    if (value.IsMap() && value.Contains("server_address")) {
        const auto read = [&](const char* key) { return TFUtils::LoadString(value, key, ""); };
        const std::string domain = read("battle_domain");
        place = {read("server_address"), read("token"), read("battle_id"), domain.empty() && place ? place->battle_domain : domain};
    } else if (value.IsList()) {
        for (const Value& part : value.List()) FindPlace(part, place);
    }
}

// The server's own code, if it gives one: [[type, code, ...], ...]
static std::string ErrorOf(const Value& reply)
{
    const Value* const errors = reply.Find("error");
    const Value first = errors && errors->IsList() && errors->size() > 0 ? (*errors)[0] : Value();
    return first.IsList() && first.size() > 1 ? first[1].To<std::string>() : kNetworkError;
}

// A showdown's page may look for others then.
static void TellRefusedShowdown(const Value& reply)
{
    const Value* const errors = reply.Find("error");
    const Value first = errors && errors->IsList() && errors->size() > 0 ? (*errors)[0] : Value();
    if (!first.IsList() || first.size() < 2 || first[0].To<int>() != int(ICMPMessageType::VERSUS_START_BATTLE)) return;
    ICMultiplayerEvent::onVersusStartBattleFailure(first[1].To<int>(), first.size() > 2 ? TFUtils::LoadInt(first[2], "sc", 0) : 0);
}

// What would end a value or split the query. "+", "/" and "=" stay: tokens are full of them.
static std::string QueryValue(const std::string& text)
{
    std::string escaped;
    for (const char byte : text) {
        const bool splits = byte <= ' ' || byte == '&' || byte == '#' || byte == '%' || byte == '?' || byte == '"' || byte > '~';
        escaped += splits ? EscapeUri(std::string_view(&byte, 1)) : std::string(1, byte);
    }
    return escaped;
}

static std::string WithoutToken(const std::string& reply, const std::string& token)
{
    return token.empty() ? reply : ReplaceAll(reply, token, "...");
}

void BattleConnectionManager_R50::OnStartReply(const std::string& url, double seconds, const SpindleResponseData& response)
{
    const Value reply = Json::Parse(response.Data);
    const Value* const messages = reply.IsMap() ? reply.Find("data") : nullptr;
    std::optional<BattleServerInfo> place;
    if (messages) FindPlace(*messages, place);
    LKAnalyticsManager::TrackBattleNetwork(
        url, RoundHalfEven(seconds, 2), response.StatusCode, WithoutToken(response.Data, place ? place->token : ""));

    if (!reply.IsMap()) return OnStartFailed(kNetworkError);
    if (!TFUtils::LoadBool(reply, "success", false)) {
        OnStartFailed(ErrorOf(reply));
        return TellRefusedShowdown(reply);
    }
    if (messages && messages->IsList())
        for (const Value& message : messages->List()) UpdateRcProgressHandle(message);
    if (!place || !SetBattleServerAddress(place->battle_domain)) return OnStartFailed(kNetworkError);
    TrackBattleEvent("battle_id", place->battle_id);
    JoinBattle(*place);
    SendEventMessage(ServerActions::ReceiveBattleData, reply);
}

void BattleConnectionManager_R50::JoinBossBattle(const Value& place)
{
    std::optional<BattleServerInfo> found;
    FindPlace(place, found);
    if (!found) return OnStartFailed(kNetworkError);
    battleType = BattleType::BossMode;
    NotePlace(*found);
    ConnectSocket(wsConnectInfo, "", /*isBossMode=*/true, found->battle_domain);
}

void BattleConnectionManager_R50::NotePlace(const BattleServerInfo& place)
{
    wsToken = place.token;
    wsConnectInfo = "battleid=" + QueryValue(place.battle_id) + "&userid=" + QueryValue(PlayerId()) +
                    "&battleserverAddr=" + QueryValue(place.server_address) + "&X-BT=" + QueryValue(place.token);
    PlayerInfoScript::State().battle_id = place.battle_id;
}

void BattleConnectionManager_R50::JoinBattle(const BattleServerInfo& place)
{
    NotePlace(place);
    if (IsBossBattleMode())
        ShareBossBattle(ValueMap{{"battle_id", place.battle_id}, {"server_address", place.server_address}, {"token", place.token},
            {"battle_server_address", battleStagingServerAddress}});
    else ConnectSocket(wsConnectInfo, wsToken, false, "");
}

// A battle server alone knows no players and no quests: it gets the same ones each time, and the line-up.
Routine BattleConnectionManager_R50::RequestLocalBattle()
{
    const bool isBoss = IsBossBattleMode();
    const Value fields = ValueMap{{"user_id", PlayerId()}, {"match_type", "pve"}, {"book_id", kFirstBook}, {"difficulty", 0},
        {"league_id", kFirstChapter}, {"quest_id", kFirstQuest}, {"__version", SQSettings::BundleShortVersion}, {"__changelist", "0"},
        {"__battle_idle_time", 120}, {"battle_data", ReplaceAll(GetBattleInfoData(isBoss), "\"", "'")}};
    if (isBoss)
        for (const auto& [key, value] :
            ValueMap{{"boss_info", GetBossInfoData(nullptr)}, {"__battle_setup_time", 30}, {"__battle_game_time", 300},
                {"__battle_max_prepare_time", 10}, {"event_id", "event"}, {"room_id", "room"}, {"faction_id", "faction"}})
            fields.Set(key, value);
    fields.Set("wrestler_ids", ValueList{std::string_view(GameConstants::FIRST_SUPERSTAR_ID)});

    const std::string web = "http" + localServerAddress.substr(localServerAddress.find(':')); // the same place as the socket
    const Ptr<WebRequest> request = WebRequest::Post(web + (isBoss ? "battle/boss" : "battle"), Json::Write(fields), "application/json");
    co_await request->Send();
    std::optional<BattleServerInfo> place;
    if (request->Error().empty()) FindPlace(Json::Parse(request->Data()), place);
    if (!place) co_return OnStartFailed(kNetworkError);
    isConnectingToServer = false;
    JoinBattle(*place);
}

// Progress in the challenges for returning players: [type, code, task, ..., progress]
void BattleConnectionManager_R50::UpdateRcProgressHandle(const Value& message)
{
    constexpr int kFields = 5;
    Guarded("the progress in a challenge", [&] {
        if (!message.IsList() || message.Count() < kFields || message[0].To<int>() != int(ICMPMessageType::UPDATE_RC_PROGRESS)) return;
        RCManager_R55* const challenges = PlayerInfoScript::Instance()->rcManager;
        if (challenges && message[1].To<int>() == 0) challenges->UpdateRcProgress(message[2].To<std::string>(), message[4].To<int>(), true);
    });
}

// ---- The socket

// The address comes from outside: from the game server, or from another member of a boss's lobby.
bool BattleConnectionManager_R50::SetBattleServerAddress(const std::string& address)
{
    if (address.empty()) return !battleStagingServerAddress.empty();
    const std::optional<Uri> uri = Uri::Parse(address);
    const bool isKnownKind = uri && !uri->host.empty() && (uri->scheme == "ws" || uri->scheme == "wss");
    if (!isKnownKind) {
        LogWarning("This is no address of a battle server: " + address);
        return false;
    }
    battleStagingServerAddress = address.ends_with('/') ? address : address + "/";
    return true;
}

void BattleConnectionManager_R50::ConnectSocket(
    const std::string& query, const std::string& token, bool isBossMode, const std::string& battleServerAddress)
{
    if (isBossMode) {
        battleType = BattleType::BossMode;
        bossUrlParams = query;
    }
    const bool wouldBeOpen = battleStagingServerAddress.starts_with("wss:") && !battleServerAddress.starts_with("wss:");
    if (!battleServerAddress.empty() && (wouldBeOpen || !SetBattleServerAddress(battleServerAddress)))
        LogWarning("The battle's server stays " + battleStagingServerAddress);

    const std::string path = IsBossBattleMode() ? "battle/play_boss?" : "battle/play?";
    WebSocket::Options options{.pingEvery = kPingInterval, .silentAtMost = kLongestSilence};
    mWebSocket = New<WebSocket>(
        (isUsingLocalServer ? localServerAddress : battleStagingServerAddress) + path + query, options); // the one before falls silent
    mWebSocket->onOpened += Bind(this, &BattleConnectionManager_R50::OnConnected);
    mWebSocket->onBytes += Bind(this, &BattleConnectionManager_R50::OnBinaryReceived);
    mWebSocket->onClosed += Bind(this, &BattleConnectionManager_R50::OnClosed);
    mWebSocket->onFailed += Bind(this, &BattleConnectionManager_R50::OnError);
    mWebSocket->Open();
    lastSendMessage = Clock::Real(); // the first answer is to this
    if (!isTrackedBattleStartTime) timeToConnectSocket = Clock::Real();
}

void BattleConnectionManager_R50::OnConnected()
{
    isConnectingToServer = false;
    isConnectedToBattleSocket = true;
    isSimulatingNetworkDisconnect = false;
    numTriedReconnect = 0;
    lastHeard = Clock::Real();
    HideReconnectPeriodPopup();
    if (!IsBossBattleMode()) HideSpinning();
    if (!isReconnecting) {
        shouldSkipAnim = false;
        totalTurnCount = 0;
        TrackBattleEvent("battle_connected");
        return;
    }
    isReconnecting = false;
    isJustReconnected = true;
    UnlockInput(false);
    ++numReconnected;
    LKAnalyticsManager::OnReConnected(numReconnected);
    TrackBattleEvent("battle_reconnected");
    if (IsBattleRunning()) SetBattleState(BattleState::Ready);
    else if (IsBossBattleMode()) RepeatHandshake();
}
