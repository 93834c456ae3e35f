// FBRoomDetail_R53: what its buttons do. Refusals are explained by the lobby's manager.
#include "app/profile/FeatureGating.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/SilencedQuestion.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBRoomDetail_R53.h"
#include "factions/boss/lobby/FBSelectWrestler_R53.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/GlobalBGScreenFadeController.h"

static FBLobbyManager_R53& Manager() { return *FBLobbyManager_R53::Instance(); }

// ---- Who fights

void FBRoomDetail_R53::OnClickJoin()
{
    if (Manager().CanJoinRoom(roomData)) FBSelectWrestler_R53::Open(SelectWrestlerFrom::FBJoinRoom);
}
void FBRoomDetail_R53::OnClickReplaceWrestler()
{
    FBSelectWrestler_R53::Open(SelectWrestlerFrom::FBReplaceWrestler, Manager().GetJoinedWrestler(roomData));
}

void FBRoomDetail_R53::WrestlerSelectCallback(const Ptr<WrestlerItem>& superstar, bool isJoiningRoom)
{
    if (!superstar) return;
    if (isJoiningRoom) Manager().JoinRoom(roomData, superstar);
    else Manager().PlayerReplaceWrestler(Manager().GetPlayerSlot(roomData), superstar);
}

// Others see that he is busy: he isn't ready any more.
void FBRoomDetail_R53::OnClickManageWrestler()
{
    Manager().PlayerUnready(roomData, true, Bind(this, [](FBRoomDetail_R53& self) {
        const Ptr<WrestlerItem> superstar = Manager().GetJoinedWrestler(self.roomData);
        if (!superstar) return;
        FBLobbyUI_R53::Enter("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", superstar}, {"player_room", self.roomData}}));
        if (const Ref<GlobalBGScreenFadeController> ground = GlobalBGScreenFadeController::Instance())
            ground->DarkenPanel(nullptr, 0.5f, /*isVipBackground=*/false);
    }));
}

void FBRoomDetail_R53::OnClickConsumables()
{
    if (!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Props))
        return Explain(m_ConsumablePart, PlayerLeagueManager::WhenOpens(FeatureGating::Props));
    Manager().PlayerUnready(roomData, true, Bind(this, [](FBRoomDetail_R53& self) {
        const Callback<> shown = Bind(&self, &FBRoomDetail_R53::DisplayEquippedConsumables);
        FBLobbyUI_R53::Enter("frontEnd_consumables_slot",
            New<ScreenInfo>(ScreenInfo{{"boss_ss_id", self.roomData->bossItem ? self.roomData->bossItem->Form->SSID : std::string()},
                {"player_room", self.roomData}, {"joined_wrestler", Manager().GetJoinedWrestler(self.roomData)}, {"continue_action", shown},
                {"from_lobby_screen", true}}));
    }));
}

// ---- Members

void FBRoomDetail_R53::OnClickReady() { Manager().PlayerReady(roomData); }
void FBRoomDetail_R53::OnClickUnready() { Manager().PlayerUnready(roomData, true); }
void FBRoomDetail_R53::OnClickLeave() { Manager().LeaveRoom(roomData); }
void FBRoomDetail_R53::OnClickOTRTooltip() { lobbyUI->ShowOTRTooltip(*roomData, m_RewardTooltip_tran); }

// ---- The leader

void FBRoomDetail_R53::OnClickStart()
{
    if (m_canStart) Manager().StartBattle(roomData);
    else if (roomData->slotsData.Count() < MiscParams::Instance().FBMemberReadyRequirement)
        Explain(startButtonPart, ZQXLocalization::Get("!!R53_START_ROOM_REQUIRE_MEMBER_NOT_MET"));
    else if (!FBLobbyManager_R53::IsMatchMaking(*roomData)) Explain(startButtonPart, ZQXLocalization::Get("!!R53_START_ROOM_NOT_READY"));
}

void FBRoomDetail_R53::OnClickInvitePlayer()
{
    if (m_canInvite) return Manager().GetNotAvailablePlayersToInvite(roomData);
    const int64_t left = roomData->leaderLastInviteTime + MiscParams::Instance().FBLeaderInviteTimeInSeconds - TFUtils::EpochTime();
    Explain(inviteButtonPart, ZQXLocalization::Fill("!!R53_INVITE_MEMBER_COOLDOWN_WARN", std::max(left, int64_t(0))));
}

void FBRoomDetail_R53::ShowInviteList(const char* kind, const List<std::string>& userIds)
{
    if (!roomData || roomData->isInMatch) return;
    FBLobbyUI_R53::Enter("ufe_fb_invite_member_r53",
        New<ScreenInfo>(ScreenInfo{{kind, userIds}, {"room_data", roomData}, {"controller", Ref<FBRoomDetail_R53>(this)}}));
}
void FBRoomDetail_R53::OnConfirmInvitePlayers(const List<std::string>& userIds)
{
    if (!userIds.empty()) Manager().InvitePlayers(roomData, userIds);
}

void FBRoomDetail_R53::OnClickGlobalRoomTooltip() { Explain(m_GlobalRoomPart, ZQXLocalization::Get("!!R53_GLOBAL_ROOM_TOOLTIP")); }

// Whoever opens his room to strangers is warned once; closing it again needs a place in the faction's list.
void FBRoomDetail_R53::OnClickGlobalRoom()
{
    const bool makeGlobal = !roomData->isGlobal;
    if (!Manager().CanChangeRoomMode(roomData, makeGlobal)) return;
    const Callback<> change = Bind(this, [makeGlobal](FBRoomDetail_R53& self) { Manager().ChangeRoomMode(self.roomData, makeGlobal); });
    if (makeGlobal)
        return Ask(LKPlayerData::DisableWarningType::FBGlobalRoomWarning,
            {.title = "!!R53_NOTIFICATION",
                .body = "!!R53_GLOBAL_ROOM_TOGGLE_ON_WARNING",
                .yesLabel = "!!BUTTON_CONFIRM",
                .noLabel = "!!BUTTON_CANCEL"},
            change);
    if (!Manager().IsFactionRoomReachLimitation()) return change();
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!R53_NOTIFICATION"),
        ZQXLocalization::Get("!!R53_GLOBAL_ROOM_TOGGLE_OFF_NO_SPACE_WARNING"), change, nullptr,
        ZQXLocalization::Get("!!R53_GLOBAL_ROOM_DISBAND_OPTION"), ZQXLocalization::Get("!!R53_GLOBAL_ROOM_KEEP_OPTION"));
}
