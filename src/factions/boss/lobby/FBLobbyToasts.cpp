// FBLobbyManager_R53: toasts of the lobby, and where they lead.
#include "app/home/MainMenuStackRoot.h"
#include "app/home/ScreenQueries.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/ForceQuitBattleInfo.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

// What a link is for: it ends like this.
static const std::string kNewInvitation = "new_invitation", kNewRoom = "new_room_created", kEnoughMembers = "enough_member_to_start_battle",
                         kInvitedInBattle = "new_invitation_in_battle";

static std::string LinkTo(const std::string& roomId, const std::string& kind, const std::string& rest = "")
{
    return std::string(FBLobbyManager_R53::DEEP_LINK_URL) + roomId + "/" + kind + "/" + rest;
}
static void ShowToast(const std::string& text, const std::string& link, const ToastController::QueueItem& look = {})
{
    if (!ToastController::HasInstance()) return;
    const auto item = New<ToastController::QueueItem>(look);
    item->configName = NameOf(link.empty() ? R26_ToastType::Informational : R26_ToastType::ActionableWithCenterDesc);
    item->simpleTextMessage = text;
    item->onClickDeepLinkUri = link;
    ToastController::Instance()->Show(item);
}
static ToastController::QueueItem Invitation()
{
    return {.duration = float(MiscParams::Instance().FBInvitationToastTime),
        .useDynamicFontForDescription = true,
        .backgroundSpriteType = ToastController::BackgroundSpriteType::FactionBossInvitation,
        .backgroundImageType = Image::Type::Simple};
}

// ---- What they tell

static bool MayDisturb()
{
    return FBLobbyManager_R53::CanAccessBattleFeature() && !TutorialController::IsTeaching() && !SceneFlowManager::InBattleScene();
}

void FBLobbyManager_R53::ShowNewRoomToast(const FBRoomData_R53& room)
{
    const int64_t now = TFUtils::EpochTime();
    if (!MayDisturb() || newRoomToastLastShowTime + MiscParams::Instance().FbNewRoomToastCooldown >= now) return;
    newRoomToastLastShowTime = now;
    ShowToast(ZQXLocalization::Fill("!!R55_FB_NEW_ROOM_TOAST_DESC", room.bossDifficulty), LinkTo(room.Id, kNewRoom), Invitation());
}

void FBLobbyManager_R53::ShowEnoughMembersToast(const FBRoomData_R53& room)
{
    if (room.slotsData.Count() == MiscParams::Instance().FBMemberReadyRequirement && MayDisturb() && !IsShown(room.Id))
        ShowToast(ZQXLocalization::Get("!!R55_FB_ENOUGH_MEMBER_TO_START_TOAST"), LinkTo(room.Id, kEnoughMembers));
}

void FBLobbyManager_R53::ShowInvitationToast(const FBRoomData_R53& room, const std::string& leaderName)
{
    const std::string link = SceneFlowManager::InBattleScene() ? LinkTo(room.Id, kInvitedInBattle, std::to_string(room.bossDifficulty))
                                                               : LinkTo(room.Id, kNewInvitation);
    ShowToast(ZQXLocalization::Fill("!!R53_FB_INVITE_TOAST_DESC", Text::Literal(leaderName), room.bossDifficulty), link, Invitation());
}

void FBLobbyManager_R53::ShowKickedMemberToast(const FBRoomSlotData_R53& member)
{
    ShowToast(ZQXLocalization::Fill("!!R53_FB_TOAST_KICKED_SUCCESS", Text::Literal(member.playerName)), "",
        {.useDynamicFontForDescription = true});
}

void FBLobbyManager_R53::ShowSearchFailedToast(std::string_view text) { ShowToast(ZQXLocalization::Get(text), std::string(DEEP_LINK_URL)); }

// Other screens are not interrupted by a popup.
bool FBLobbyManager_R53::CanShowPopup()
{
    if (!UIManager::HasInstance() || TutorialController::IsTeaching()) return false;
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    return MainMenuStackRoot::isTop() || (top && top->GetComponent<FactionHomeController_r47>());
}

void FBLobbyManager_R53::TellKicked(const std::string& roomId)
{
    constexpr int kMinute = 60;
    if (CanShowPopup()) return FBLobbyUI_R53::ShowWarningKicked(roomId);
    ShowToast(ZQXLocalization::Fill("!!R53_FB_KICKED_TOAST_DESC", MiscParams::Instance().FBTimeToJoinLobbyAfterKick / kMinute),
        std::string(DEEP_LINK_URL));
    if (!FindOnStack<FactionHomeController_r47>()) return;
    UIManager::Instance()->QueuePopToScreen<FactionHomeController_r47>();
    if (IsShown(roomId)) onShowRooms();
}

// ---- Where they lead

static void FollowLobbyLink(const std::string& link)
{
    if (DeepLinkManager::HasInstance()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
}

void FBLobbyManager_R53::OnPlayerTapOnToast(const std::string& url)
{
    if (url.ends_with(DEEP_LINK_URL)) return FollowLobbyLink(url);
    const size_t begin = url.find(DEEP_LINK_URL);
    const List<std::string> parts = begin == url.npos ? List<std::string>() : Split(url.substr(begin + DEEP_LINK_URL.size()), '/');
    if (parts.Count() < 2) return;
    const std::string &roomId = parts[0], &kind = parts[1];
    if (kind == kInvitedInBattle) OnTapInvitationToastInBattle(roomId);
    else if (kind == kEnoughMembers) OnTapEnoughMemberToStartToast(url, roomId);
    else if (kind == kNewInvitation || kind == kNewRoom || kind.empty()) OnTapRoomToast(url, roomId, kind == kNewRoom);
}

void FBLobbyManager_R53::OnTapRoomToast(const std::string& url, const std::string& roomId, bool isNew)
{
    if (IsLocked(PlayerAction::Unknown)) return;
    const Ref<FBLineupManager_R53>& lineUp = FBLineupManager_R53::Instance();
    if (!lineUp || !lineUp->IsPlayerSetLineUp()) return LineUpEmptyOnDeepLinkGoToRoom(url, roomId, isNew);
    const auto refuse = [&](const char* invited, const char* created) {
        FBLobbyUI_R53::ShowDeepLinkGoToRoomError(ZQXLocalization::Get(isNew ? created : invited));
    };
    const Room room = GetRoomData(roomId);
    if (!room) return refuse("!!R53_FB_INVITE_ROOM_NOT_EXIST", "!!R55_FB_NEW_ROOM_NOT_EXIST");
    if (IsShown(roomId)) return;
    const Slot own = GetPlayerSlot(GetRoomData(false));
    if (isNew && own && !own->isReady) return FBLobbyUI_R53::ShowWarningMustReady();
    if (room->isInMatch) return refuse("!!R53_FB_INVITE_ROOM_IN_MATCH", "!!R55_FB_NEW_ROOM_IN_MATCH");
    if (room->status() == FBLobbyStatus::Full) return refuse("!!R53_FB_INVITE_ROOM_FULL", "!!R55_FB_NEW_ROOM_FULL");
    FollowLobbyLink(url);
}

void FBLobbyManager_R53::OnTapEnoughMemberToStartToast(const std::string& url, const std::string& roomId)
{
    if (!CanAccessBattleFeature()) return;
    const Room room = GetRoomData(roomId);
    if (!room) return FBLobbyUI_R53::ShowDeepLinkGoToRoomError(ZQXLocalization::Get("!!R55_FB_ENOUGH_MEMBER_TO_START_ROOM_NOT_EXIST_ERR"));
    if (!room->isInMatch && !IsShown(roomId)) FollowLobbyLink(url);
}

// Who has no line-up sets one first, and then goes on.
void FBLobbyManager_R53::LineUpEmptyOnDeepLinkGoToRoom(const std::string& url, const std::string& roomId, bool isNew)
{
    const Callback<> goOn = Bind(this, [=](FBLobbyManager_R53& self) {
        const Ref<FBLineupManager_R53>& lineUp = FBLineupManager_R53::Instance();
        if (lineUp && lineUp->IsPlayerSetLineUp()) self.OnTapRoomToast(url, roomId, isNew);
    });
    UIManager::Instance()->QueuePush("fb_lineup", New<ScreenInfo>(ScreenInfo{{"close_callback", goOn}}));
}

// ---- Out of another battle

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
