#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "factions/feud/FactionFeudManager.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "store/vip/SubscriptionWarningPopupController.h"
#include "store/vip/VipClaimPopupController_r25.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"

static constexpr int kTryAgain = -72;                                           // of the claim of the first points
static constexpr int SUBSCRIPTIONSTILLACTIVE = -25052, STARTEDFFBRAWL = -25051; // of superstars that would leave

static Value PayloadOf(ICMPMessageType type, const MessageCursor& data)
{
    return ICMultiplayer::CodeOf(type) == 0 && data.Current().IsMap() ? data.Current() : Value();
}

// ---- Tickets

static void NoteTicketClaim(const Value& reply)
{
    PlayerInfoScript::Player().lastTimeClaimTicket = TFUtils::LoadUint(reply, "autoclear_ticket", 0);
    if (BadgingSystemManager_R48::HasInstance()) BadgingSystemManager_R48::Instance()->SaveClaimTicketTime();
}

static void GetVipRoomInfoProcess(ICMPMessageType type, MessageCursor data)
{
    if (const Value reply = PayloadOf(type, data)) NoteTicketClaim(reply);
}

static void ClaimAutoClearTicketProcess(ICMPMessageType type, MessageCursor data)
{
    const Value reply = PayloadOf(type, data);
    if (!reply) return;
    NoteTicketClaim(reply);
    ICMultiplayerEvent::onClaimAutoClearTicket(TFUtils::LoadInt(reply, "Autoclear_Ticket1", 0),
        TFUtils::LoadInt(reply, "Autoclear_Ticket2", 0), TFUtils::LoadInt(reply, "Autoclear_Ticket3", 0));
}

// ---- Levels and time

static void UpdateVipData(ICMPMessageType type, MessageCursor data)
{
    const Value reply = PayloadOf(type, data);
    if (!reply) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    player.SetLastUpTime(int(player.upTime()));
    if (!player.isVIPActive()) player.SetPlaySfxVipDoor(true);
    player.vipEndTime = TFUtils::LoadUint(reply, "vip_end", 0);
    ICMultiplayerEvent::onUpdateSubscriptionData(true);
    if (std::exchange(ICMultiplayer::Instance()->isRenewSubscription, false)) ICMultiplayerEvent::didFinishSubVipAnimation();
    ICMultiplayerEvent::onVIPDataChanged(player.vipLevel());
}

static void ClaimInitVipPoint(ICMPMessageType type, MessageCursor)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code >= 0) {
        const int points = SpindleSessionManager::Instance()->SCSUserAttributes->VIPInitPoint;
        return RewardController_r25::Show("ClaimVipPoint", {New<RewardEntry>("VipPoint", points)});
    }
    if (TutorialController::HasInstance()) TutorialController::Instance()->isShowingClaimVipPoinPopup = false;
    if (code != kTryAgain) return;
    VipClaimPopupController_r25::isRetry = true;
    UIManager::Instance()->QueuePush("frontEnd_vip_claim_vip_point");
}

static void ProcessHandleGrossRevenue(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0 || !data.Current().IsMap() || !data.Current().Contains("GrossRevenue")) return;
    PlayerVipInfoManager::Instance()->UpdateGrossRevenue(TFUtils::LoadFloat(data.Current(), "GrossRevenue", 0), /*isGetFromServer=*/true);
}

// ---- Superstars that only subscribers may use, once the subscription has ended

static void UpdateFeudTeam()
{
    FactionFeudManager::Instance()->isPlayerTeamSet = false;
    FactionFeudManager::Instance()->UnifiedUpdate(UnifiedUpdateCallbackFlag::None, /*isAfterBattle=*/false);
}

static void ValidateJQVS(ICMPMessageType type, MessageCursor)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code == SUBSCRIPTIONSTILLACTIVE) return;
    bool& isPutOff = PlayerInfoScript::Subscriptions().NeedRemoveJQVSAfterFFBrawl;
    if (code == STARTEDFFBRAWL) {
        if (!std::exchange(isPutOff, true)) PlayerInfoScript::Instance()->SaveLK();
        return;
    }
    SubscriptionWarningPopupController::RemoveJQVSFromTrainersOnClient();
    if (FactionFeudManager::HasInstance()) FactionFeudManager::Instance()->TriggerSaveLineup(UpdateFeudTeam);
    isPutOff = false;
    PlayerInfoScript::Instance()->SaveLK();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_VIP_ROOM_INFO, GetVipRoomInfoProcess);
    hub.On(ICMPMessageType::CLAIM_AUTO_CLEAR_TICKET, ClaimAutoClearTicketProcess);
    hub.On(ICMPMessageType::UPDATE_VIP_DATA, UpdateVipData);
    hub.On(ICMPMessageType::CLAIM_INIT_VIP_POINT, ClaimInitVipPoint);
    hub.On(ICMPMessageType::VALIDATE_JQVS, ValidateJQVS);
    hub.On(ICMPMessageType::GET_GROSS_REVENUE, ProcessHandleGrossRevenue);
});
