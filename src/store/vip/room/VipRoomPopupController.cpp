#include "store/vip/room/VipRoomPopupController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "store/StoreEvents.h"
#include "store/vip/levels/VipInfoPopupController.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/room/VipObjectPopupController_r25.h"
#include "store/vip/room/VipRoomZone.h"
#include "store/vip/SubsScheduleRewardNotification.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipRequests.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VipRoomPopupController)
{
    TEMPLATE("Prefabs/frontEnd_vip_room");
    FIELDS(IconVipLevel, VipProgressBar, LabelVipPoint, labelVipStatus, labelVipActiveTime, ticketLabel, bagLabel, ticketButton, bagMark,
        subscriptionButton, closedDoor, zones, OpenDoorTween, CloseDoorTween, sfxDoorOpen, sfx_ClaimTicket)
    BUTTONS(OnClickVipInfo, OnClickScheduleRewardZone, OnClickSubscription, OnClickOffer, ClaimAutoClearTicket)
}
static const ScreenFacts s_facts("frontEnd_vip_room", {.menus = {MenuType::Vip_Room}, .menusOnTop = {{MenuType::RBEEvent}}});

static void PlaySound(const Ptr<AudioClip>& sound)
{
    if (ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->PlayOneShot(sound);
}

void VipRoomPopupController::Setup() { UpdateVipState(); }

Routine VipRoomPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    StartRoutine(RunTimers());
    co_await UIScreen::PushRoutine(info);
    InputLock::ForceUnlock();
    if (info && info->TryGet<bool>("show_schedule_reward_popup")) OnClickScheduleRewardZone();
}

void VipRoomPopupController::OnFocus()
{
    UpdateVipState();
    UIScreen::OnFocus();
}

void VipRoomPopupController::OnEnabled()
{
    const auto update = Bind(this, &VipRoomPopupController::OnVipChecked);
    PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer += update;
    ICMultiplayerEvent::onUpdateSubscriptionData += update;
    ICMultiplayerEvent::onSubscriptionVerify += update;
    ICMultiplayerEvent::onClaimAutoClearTicket += Bind(this, &VipRoomPopupController::ShowClaimed);
}

void VipRoomPopupController::OnDisabled()
{
    const auto update = Bind(this, &VipRoomPopupController::OnVipChecked);
    if (PlayerVipInfoManager::HasInstance()) PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer -= update;
    ICMultiplayerEvent::onUpdateSubscriptionData -= update;
    ICMultiplayerEvent::onSubscriptionVerify -= update;
    ICMultiplayerEvent::onClaimAutoClearTicket -= Bind(this, &VipRoomPopupController::ShowClaimed);
}

// ---- What it shows

void VipRoomPopupController::UpdateVipState()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const VipProgress progress = player.currentVipLevelData();
    VipUltil_R25::SetVipLevelNumber(IconVipLevel, progress.mCurrentVipLevel);
    VipUltil_R25::SetVipPointProcessBar(VipProgressBar);
    Write(LabelVipPoint, progress.mIsAtMaxVipLevel
                             ? ZQXLocalization::Get("!!MAX")
                             : ZQXLocalization::GetFormattedNumber(progress.mVipPointEarnedWithinCurrentVipLevel) + "/" +
                                   ZQXLocalization::GetFormattedNumber(progress.mTotalVipPointInCurrentVipLevel));
    Write(labelVipStatus,
        ZQXLocalization::Get(player.HaveSubsOrVipActive() ? "!!VIPROOM_TOPBAR_STATUS_ACTIVE" : "!!VIPROOM_TOPBAR_STATUS_INACTIVE"));
    Switch(subscriptionButton, player.HaveAnyGroupIdNonSubscribed());
    for (const Ref<VipRoomZone>& zone : zones) zone->UpdateData();
    UpdateVipDoorState(player.HaveSubsOrVipActive());
    UpdateTimes();
}

void VipRoomPopupController::UpdateVipDoorState(bool isOpen)
{
    if (std::exchange(m_door, isOpen) == int(isOpen)) return;
    Switch(closedDoor, true);
    PlayTween(isOpen ? OpenDoorTween : CloseDoorTween);
    if (!isOpen || !PlayerInfoScript::Player().isPlaySfxVipDoor()) return;
    PlayerInfoScript::Player().SetPlaySfxVipDoor(false);
    PlaySound(sfxDoorOpen);
}

static int64_t SecondsToNextTickets()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return int64_t(player.lastTimeClaimTicket) + MiscParams::Instance().AutoClearRegenDuration - TFUtils::EpochTimeUint();
}

void VipRoomPopupController::UpdateTimes()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const int64_t left = player.upTime();
    Switch(labelVipActiveTime, player.isVIPActive() && !player.isSubscriber());
    Write(labelVipActiveTime, PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
    const int64_t wait = SecondsToNextTickets();
    Switch(ticketButton, wait <= 0);
    Write(ticketLabel,
        wait <= 0 ? ZQXLocalization::Get("!!AUTOCLEAR_GIVETICKET_CURRENT_CTA") : PlayerInfoScript::BuildSeasonDaysString(wait));
    int next = 0;
    const bool isWaiting =
        SubsScheduleRewardNotification::GetScheduleRewardState(next) == SubsScheduleRewardNotification::State::RewardAvaiable;
    Switch(bagMark, isWaiting);
    Write(bagLabel, ZQXLocalization::Get(isWaiting ? "!!BUTTON_CLAIM" : "!!BUTTON_VIEW"));
}

Routine VipRoomPopupController::RunTimers()
{
    while (true) {
        co_await Seconds(1);
        if (m_door == 1 && !PlayerInfoScript::Player().HaveSubsOrVipActive()) UpdateVipState();
        else UpdateTimes();
    }
}

// ---- The tickets of the day

void VipRoomPopupController::ClaimAutoClearTicket()
{
    if (SecondsToNextTickets() > 0) return;
    VipRoomZone::MarkOpened(VIPFunctionType::Ambush);
    Multiplayer::ExecuteWithBlocking(ICMPMessageType::CLAIM_AUTO_CLEAR_TICKET, Multiplayer::ClaimAutoClearTicket());
}

void VipRoomPopupController::ShowClaimed(int ticket1, int ticket2, int ticket3)
{
    PlaySound(sfx_ClaimTicket);
    UpdateTimes();
    ToastController::ShowInformationalToast(ZQXLocalization::Fill("!!VIP_TICKETS_CLAIMED", ticket1 + ticket2 + ticket3));
}

// ---- Ways out of it

void VipRoomPopupController::OnClickVipInfo() { UIManager::Instance()->QueuePush(VipInfoPopupController::PREFAB_NAME); }
void VipRoomPopupController::OnClickScheduleRewardZone() { UIManager::Instance()->QueuePush("frontEnd_subs_schedule_reward_details"); }
void VipRoomPopupController::OnClickOffer() { BottomMenuController::Instance()->OnClickButton(MenuType::Store); }

void VipRoomPopupController::OnClickSubscription()
{
    std::string group = PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting();
    if (group.empty()) group = MiscParams::Instance().DefaultSubsGroupID;
    UIManager::Instance()->QueuePush(
        SubscriptionOfferDetailController_r32::prefabName, New<ScreenInfo>(ScreenInfo{{"sub_group_id", group}}));
}

void VipRoomPopupController::OnClickZone(VipRoomZone& zone)
{
    if (PlayerInfoScript::Player().HasFunction(zone.functionType)) VipRoomZone::MarkOpened(zone.functionType);
    zone.UpdateData();
    UIManager::Instance()->QueuePush(
        VipObjectPopupController_r25::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{"functionType", zone.functionType}}));
}
