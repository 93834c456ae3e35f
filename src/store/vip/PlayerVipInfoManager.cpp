#include "store/vip/PlayerVipInfoManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipRequests.h"
#include "tutorial/TutorialController.h"

static constexpr uint32_t checkTimerBeforEndSub = 900; // seconds before a subscription ends
static constexpr const char* kBasic = "Bronze";
static constexpr const char* kVault = "ZRPK";

DESCRIBE(PlayerVipInfoManager) {}

void PlayerVipInfoManager::OnEnabled()
{
    availableGroupIds = {kVault, kBasic, "Silver", "Gold"};
    const auto check = Bind(this, &PlayerVipInfoManager::CheckVipAndSubscriptiveStatusOfPlayer);
    ICMultiplayerEvent::onUpdateSubscriptionData += check;
    ICMultiplayerEvent::onSubscriptionVerify += check;
}

void PlayerVipInfoManager::OnDisabled()
{
    const auto check = Bind(this, &PlayerVipInfoManager::CheckVipAndSubscriptiveStatusOfPlayer);
    ICMultiplayerEvent::onUpdateSubscriptionData -= check;
    ICMultiplayerEvent::onSubscriptionVerify -= check;
}

// ---- As the server tells it

void PlayerVipInfoManager::UpdateVipData(const Value& data)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    player.SetLastUpTime(int(player.upTime()));
    player.vipPoint = TFUtils::LoadInt(data, "vip_point", 0);
    if (!Preferences::Has("lastVipPoint")) player.SetLastVipPoint(player.vipPoint); // they were celebrated on another device
    player.vipEndTime = TFUtils::LoadUint(data, "vip_end", 0);
}

void PlayerVipInfoManager::UpdateSubscriptionData(const Value& records)
{
    for (const Value& record : records.List()) PlayerInfoScript::Subscriptions().UpdatePlayerSubsData(record);
}

void PlayerVipInfoManager::SetVipInfo(const std::string& id, int64_t amount, bool)
{
    if (id != "VipPoint") return;
    PlayerInfoScript::Player().vipPoint = int(std::clamp<int64_t>(amount, 0, INT32_MAX));
    onUpdateVipInfo();
    onStatusChanged();
}

void PlayerVipInfoManager::UpdateGrossRevenue(float revenue, bool isGetFromServer)
{
    if (isGetFromServer && std::exchange(isAlreadyGetGrossRevenueFromServer, true)) return;
    GrossRevenue += revenue;
}

// ---- The status

void PlayerVipInfoManager::ReportStatus()
{
    constexpr const char* kReported = "isVIPPlayer";
    const int status = PlayerInfoScript::Player().HaveSubsOrVipActive();
    if (Preferences::GetInt(kReported, -1) == status) return;
    if (SCSManager::Instance()) SCSManager::SetSCSAttributes(ValueMap{{"VipActive", status}});
    Preferences::SetInt(kReported, status);
}

void PlayerVipInfoManager::CheckVipAndSubscriptiveStatusOfPlayer(bool)
{
    lastRoutine.Stop();
    isCheckingVipAndSubscriptiveStatusOfPlayer = false;
    ReportStatus();
    onCheckVipAndSubscriptiveStatusOfPlayer(true);
    onStatusChanged();

    const LKPlayerData& player = PlayerInfoScript::Player();
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    const uint32_t now = TFUtils::EpochTimeUint();
    const bool isSubscriber = subscriptions.HaveAnyGroupIsSubscriber();
    List<std::string> toAsk; // each end is asked about once before it comes, and once after
    for (const Ptr<PlayerSubsData>& group : subscriptions.GetAllSubscriptionGroup()) {
        const uint32_t end = group->SubscriptionEndTime;
        const bool hasLapsed = !group->IsSubscriber() && end != 0 && group->isPlayerUsedSubscriber();
        const bool endsSoon = group->IsSubscriber() && end - now <= checkTimerBeforEndSub && group->LastSubscriptionEndTime != end;
        if (endsSoon) group->LastSubscriptionEndTime = end;
        if (hasLapsed || endsSoon) toAsk.Add(group->SubscriptionGroupId);
    }
    if (!toAsk.empty()) CheckSubscription(toAsk);
    else if (isSubscriber) StartScheduleCheckSubs();
    else if (player.isVIPActive()) StartScheduleCheck(float(player.vipEndTime - now));
    if (std::exchange(updateSubs, false)) RemoveJQVSFromServerSide();
}

void PlayerVipInfoManager::CheckSubscription(const List<std::string>& groups)
{
    const Ptr<TFServerOp> request = Multiplayer::CheckSubsription(groups);
    request->IfLost(Bind(this, [](PlayerVipInfoManager& self, bool) { self.StartScheduleCheck(float(checkTimerBeforEndSub)); }));
    const auto onAnswer = [](PlayerVipInfoManager& self, ICMPMessageType type) {
        if (ICMultiplayer::CodeOf(type) < 0) self.StartScheduleCheck(float(checkTimerBeforEndSub));
        return true;
    };
    Multiplayer::ExecuteWithBlocking(request, Bind(this, onAnswer));
}

void PlayerVipInfoManager::StartScheduleCheckSubs()
{
    const uint32_t left = PlayerInfoScript::Subscriptions().GetSubsMinEndTime()->SubscriptionEndTime - TFUtils::EpochTimeUint();
    StartScheduleCheck(float(left > checkTimerBeforEndSub ? left - checkTimerBeforEndSub : left));
}

void PlayerVipInfoManager::StartScheduleCheck(float seconds)
{
    if (std::exchange(isCheckingVipAndSubscriptiveStatusOfPlayer, true)) return;
    lastRoutine = StartRoutine(CheckAfter(seconds));
}

Routine PlayerVipInfoManager::CheckAfter(float seconds)
{
    co_await Seconds(seconds);
    CheckVipAndSubscriptiveStatusOfPlayer(false);
}

void PlayerVipInfoManager::RemoveJQVSFromServerSide() { Multiplayer::ExecuteWithBlocking(Multiplayer::DeactiveJQVSFeatures()); }

// ---- Celebrations

bool PlayerVipInfoManager::CheckVipLevelUp()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const int last = player.lastVipLevel(), level = player.vipLevel();
    if (last >= level || isShowingAnimation || (LKIAPManager::HasInstance() && LKIAPManager::Instance()->IsBusy())) return false;
    if (TutorialController::IsTeaching() ||
        (TutorialController::HasInstance() && TutorialController::Instance()->isShowingClaimVipPoinPopup))
        return false;
    const List<Ptr<RewardEntry>> prizes =
        VIPLevelsDataManager::Instance().PrizesOfLevels(last, level, player.upTime() > player.lastUpTime());
    if (prizes.empty()) { // nothing to show for it
        PlayerInfoScript::Player().SetLastVipPoint(player.vipPoint);
        return false;
    }
    isShowingAnimation = true;
    RewardController_r25::Show("LevelUpVip", prizes);
    return true;
}

void PlayerVipInfoManager::CheckShowSubsRewards()
{
    lstRewardPending.RemoveIf([](const List<Ptr<RewardEntry>>& rewards) { return rewards.empty(); });
    if (lstRewardPending.empty() || std::exchange(isShowingAnimation, true)) return; // the end of the present one asks again
    const List<Ptr<RewardEntry>> rewards = std::move(lstRewardPending.front());
    lstRewardPending.erase(lstRewardPending.begin());
    RewardController_r25::Show("Subscription", rewards);
}

// ---- Which subscription to offer

std::string PlayerVipInfoManager::GetSubsGroupLTVTargeting(bool getForQZVault) const
{
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    const MiscParams& settings = MiscParams::Instance();
    if (!subscriptions.HaveAnyGroupIsSubscriber()) return GrossRevenue > settings.LTVNonSubs || getForQZVault ? "Silver" : kBasic;

    List<std::string> running, open; // of those that count
    for (const Ptr<PlayerSubsData>& group : subscriptions.GetAllSubscriptionGroup())
        if (availableGroupIds.Contains(group->SubscriptionGroupId))
            (group->IsSubscriber() ? running : open).Add(group->SubscriptionGroupId);
    if (running.Count() >= availableGroupIds.Count()) return "";
    if (open.Count() == 1) return getForQZVault && open[0] == kBasic ? "" : open[0];

    running.RemoveIf([](const std::string& group) { return group == kVault; });
    if (running.Count() == 1 && running[0] == kBasic) return GrossRevenue > settings.LTVSubsOnePack ? "Gold" : "Silver";
    for (const std::string& group : availableGroupIds)
        if (group != kVault && open.Contains(group)) return group;
    return "";
}

std::string PlayerVipInfoManager::GetSubGroupLTVTargetingForRBE() const
{
    if (PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber()) return "";
    return GrossRevenue > MiscParams::Instance().LTVNonSubs ? "Silver" : kBasic;
}
