// FBLobbyManager_R53: from the room into the battle, and out of it.
#include "app/assets/ABManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/BattleReports.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/system/Clock.h"
#include "factions/boss/lobby/BossLobbyReports.h"
#include "factions/boss/lobby/FBLobbyConnectionController_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBRoomChatPopupController.h"
#include "net/ICMPMessageType.h"
#include "net/NetworkReports.h"
#include "pvp/PVPHubController.h"
#include "store/screen/StoreConfirmModals.h"
#include "superstars/model/WrestlerItem.h"

static constexpr char kQuestOfBoss[] = "Q_QXN_001";

// The answer of the game server to whoever leads the room: [[53000, 0, [{"battle_id", "server_address", "token", "battle_domain"}]]]
static Value FindBattlePlace(const std::string& startData)
{
    const Value reply = Json::Parse(startData);
    const Value* messages = reply.IsMap() ? reply.Find("data") : nullptr;
    if (!messages || !messages->IsList() || !TFUtils::LoadBool(reply, "success", false)) return {};
    for (const Value& message : messages->List()) {
        const bool isGranted = message.IsList() && message.Count() > 2 && message[2].IsList() && message[1].To<int>() == 0 &&
                               message[0].To<int>() == int(ICMPMessageType::START_BOSS_BATTLE);
        if (!isGranted) continue;
        for (const Value& place : message[2].List())
            if (place.IsMap() && place.Contains("server_address")) return place;
    }
    return {};
}

void FBLobbyManager_R53::EnterBattleMode(const Room& room)
{
    GameStateData& state = PlayerInfoScript::State();
    state.SetFactionBossBattleMode(true);
    startedRoomID = room->Id;
    room->isInMatch = true;
    const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(kQuestOfBoss, 0);
    state.SetActiveQuest(quest, quest ? quest->Chapter() : nullptr);
    state.isPopulatedEndMatchData = state.isPopulatedEndBossMatchData = false;
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::NotSet);
    if (ABManager::HasInstance()) ABManager::Instance()->PreloadAssetBundles();
    if (const Ref<PVPHubController>& versus = PVPHubController::Instance()) versus->CurrentTournament = nullptr;
}

void FBLobbyManager_R53::OnStartBattle_Listener(const std::string& startData)
{
    const Value place = FindBattlePlace(startData);
    Room room = GetStartedRoomData();
    for (const bool inMatch : {false, true}) // others may have told before that it begins
        if (!room) room = GetRoomData(inMatch);
    const Ref<FBLobbyConnectionController_R53>& way = FBLobbyConnectionController_R53::Instance();
    if (!room || !way || !place.IsMap()) {
        startedRoomID.clear(); // it can be started again
        return LogWarning("A boss battle has begun without this player");
    }
    FBRoomChatPopupController::CloseNow();
    SetCurrentPlayerWrestler(room);
    EnterBattleMode(room);
    battleId = TFUtils::LoadString(place, "battle_id", "");
    const bool isExpected = IsShown(room->Id);
    way->Expect(/*needsWarning=*/!isExpected);

    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    session->ResetVariables();
    LKAnalyticsManager::SetParametersForBattleDataTrack(-1);
    if (const Slot own = GetPlayerSlot(room)) LKAnalyticsManager::TrackFactionBossEvent("battle_start", *room, *own);
    session->JoinBossBattle(place);
    ReportStart();
    if (isExpected) return;
    if (StoreConfirmModals::HasInstance()) StoreConfirmModals::Instance()->Hide();
    FBLobbyUI_R53::ShowWarningStartBattle();
}

// How long it has taken. What follows the address of the battle's server is a secret.
void FBLobbyManager_R53::ReportStart()
{
    const std::string& query = BattleConnectionManager_R50::Instance()->wsConnectInfo;
    const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance();
    const double seconds = socket && socket->battleStartTime > 0 ? Clock::Real() - socket->battleStartTime : 0;
    LKAnalyticsManager::TrackPlayerResponseErrorEvent(
        query.substr(0, query.find("&X-BT=")), RoundHalfEven(seconds, 2), false, false, 200, false, "");
}

// ---- Without the lobby's server, for developers

void FBLobbyManager_R53::StartBattleLocal(const Value& place)
{
    const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance();
    const std::string text = Json::Write(place);
    if (socket && socket->IsConnectionAvailable()) Send("StartBattleLocal", {text}, PlayerAction::StartBattleLocal, true);
    else OnStartBattleLocal_Listener(text);
}

void FBLobbyManager_R53::OnStartBattleLocal_Listener(const std::string& startData)
{
    const Value sent = Json::Parse(startData);
    Room room = GetStartedRoomData();
    if (!room) room = GetRoomData(false);
    if (!room || !sent.IsMap()) return;
    const bool isOwnStart = startedRoomID == room->Id;
    EnterBattleMode(room);
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    if (!isOwnStart) {
        session->ResetVariables();
        FBLobbyConnectionController_R53::Instance()->Expect(/*needsWarning=*/false);
    }
    const Value place = ValueMap{};
    for (const auto& [key, field] : {std::pair("battle_id", "battle_id"), {"server_address", "server_address"}, {"token", "token"},
             {"battle_domain", "battle_server_address"}})
        place.Set(key, TFUtils::LoadString(sent, field, ""));
    session->JoinBossBattle(place);
}

void FBLobbyManager_R53::EnterStartedRoom(const Room& room)
{
    rooms.Set(room->Id, room);
    startedRoomID = room->Id;
}

// ---- Afterwards

// It goes on without him. Whatever has become of the room, the lobby knows.
void FBLobbyManager_R53::OnBattleMissed()
{
    PlayerInfoScript::State().ClearBattleMode();
    if (const Room room = GetStartedRoomData()) room->isInMatch = false;
    startedRoomID.clear();
    const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance();
    if (!socket) return;
    if (socket->IsConnectionAvailable()) socket->GetLobbyData_ClientAction();
    else socket->Init();
}

void FBLobbyManager_R53::CloseStartedRoom(bool notesVictory)
{
    const Room room = GetStartedRoomData();
    if (!room) return;
    DeleteRoom(room->Id);
    if (!notesVictory) return;
    const int before = GetHighestBossDiffDefeated();
    SetHighestBossDiffDefeated(*room);
    const int next = GetHighestBossDiffDefeated() + 1;
    if (next > before + 1 && GetBossItem(next)) newBossLevel = next;
}

void FBLobbyManager_R53::ReleaseSuperstars()
{
    for (const Ptr<WrestlerItem>& owned : PlayerInfoScript::Resources().Wrestlers) owned->InFactionBossLobby = false;
}
