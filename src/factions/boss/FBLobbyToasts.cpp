// FBLobbyManager_R53: toasts and links that lead into the lobby.
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/ForceQuitBattleInfo.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBLobbyManager_R53.h"

static const std::string kInvitedInBattle = "new_invitation_in_battle";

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
