#include "factions/boss/FBLobbyManager_R53.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/ForceQuitBattleInfo.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBRoomData_R53.h"

static const std::string kInvitedInBattle = "new_invitation_in_battle";

DESCRIBE(FBLobbyManager_R53) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool FBLobbyManager_R53::IsPlayerJoinedRoom() const
{
    NOT_BUILT();
    return false;
}
bool FBLobbyManager_R53::CanAccessBattleFeature()
{
    NOT_BUILT();
    return false;
}
bool FBRoomData_R53::IsInvited(std::string_view) const
{
    NOT_BUILT();
    return false;
}
void FBLobbyManager_R53::WrestlerUpgrade(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerAssignMove(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerUpdateTrainer(const std::string& superstarId) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerEquipSkin(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }

// ---- The room whose battle runs

void FBLobbyManager_R53::StartBattleLocal(const Value& place)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    session->ConnectSocket(session->wsConnectInfo, session->wsToken, /*isBossMode=*/true, place["battle_server_address"].To<std::string>());
}

List<std::string> FBLobbyManager_R53::GetSelectedConsumablesID()
{
    List<std::string> ids = PlayerInfoScript::Player().SelectedConsumableIDs;
    ids.RemoveIf([](const std::string& id) { return id.empty(); });
    return ids;
}

void FBLobbyManager_R53::CloseStartedRoom(bool) { m_started = nullptr; }

// ---- Toasts that are tapped

void FBLobbyManager_R53::OnPlayerTapOnToast(const std::string& url)
{
    const List<std::string> parts = url.starts_with(DEEP_LINK_URL) ? Split(url.substr(DEEP_LINK_URL.size()), '/') : List<std::string>();
    if (parts.Count() > 1 && parts[1] == kInvitedInBattle) return OnTapInvitationToastInBattle(parts[0]);
    NOT_BUILT(); // all others open the lobby
}

void FBLobbyManager_R53::OnTapInvitationToastInBattle(const std::string& roomId)
{
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (!hud || !BossEventManager::HasInstance() || !BossEventManager::Instance()->InBattleBossPhase()) return;
    hud->ShowQuitBattleConfirmPopup(ZQXLocalization::Get("!!SUBSCRIPTION_WARNING_TITLE"),
        ZQXLocalization::Get("!!R55_WARNING_QUIT_BATTLE_TO_GO_TO_LOBBY"),
        Bind(this, [roomId](FBLobbyManager_R53& self) { self.OnQuitBattleConfirm(roomId + "/" + kInvitedInBattle); }), nullptr);
}

void FBLobbyManager_R53::OnQuitBattleConfirm(const std::string& info)
{
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (!battle || !hud) return;
    battle->forceQuitBattleInfo = New<ForceQuitBattleInfo>();
    battle->forceQuitBattleInfo->returnLocation = SceneFlowManager::ReturnLocation::FactionBoss;
    battle->forceQuitBattleInfo->bigButtonData = {.sprite = "Green", .text = "!!CONTINUE"};
    battle->forceQuitBattleInfo->info = info;
    hud->OnQuitBattleConfirm();
}

void FBLobbyManager_R53::OnGoToWrestlerManageScreen(const Ptr<WrestlerItem>&) { NOT_BUILT(); }

Ptr<FBRoomSlotData_R53> FBLobbyManager_R53::GetPlayerSlot(const FBRoomData_R53& room) const
{
    for (const auto& [id, slot] : room.slotsData)
        if (slot && slot->ID == PlayerInfoScript::Player().ID) return slot;
    return nullptr;
}
