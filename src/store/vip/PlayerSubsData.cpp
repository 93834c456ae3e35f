#include "store/vip/PlayerSubsData.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "engine/system/Preferences.h"
#include "store/purchase/StoreData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/VipRequests.h"
#include "tutorial/TutorialController.h"

PlayerSubsData::PlayerSubsData(const std::string& group, uint32_t end, const std::string& pack, const std::string& store,
    const Value& rewards, int status, const std::string& background)
    : SideBarBG(background)
{
    UpdatePlayerSubsData(group, end, pack, store, rewards, status);
}

void PlayerSubsData::UpdatePlayerSubsData(
    const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards, int status)
{
    SubscriptionGroupId = group;
    SubscriptionEndTime = end;
    if (end) SetIsNewStatus(false);
    CurrentSubscriberPackId = pack;
    StorePlatform = store;
    SubsStatus = SUBS_STATUS(status);
    if (Ptr<SubscriptionGroupData> row = SubsGroup()) SideBarBG = row->HomeScreenSideBarBackground;
    ScheduleRewards.clear();
    UpdateScheduleRewards(rewards);
}

void PlayerSubsData::UpdateScheduleRewards(const Value& rewards)
{
    if (!rewards.IsMap()) return;
    for (const auto& [id, reward] : rewards.Map()) {
        PlayerScheduleRewards& entry = ScheduleRewards.Make(id);
        entry.UnclaimCount = TFUtils::LoadInt(reward, "unclaim_count", 0);
        entry.NextOccurrences = TFUtils::TryLoadList<int>(reward, "next_occurrences").value_or(List<int>());
        entry.mLastUpdateUnclaimCount = TFUtils::EpochTimeUint();
        onUpdateSubsScheduleRewardsByScheduleID(*this, id);
    }
    onUpdateSubsScheduleRewards();
}

bool PlayerSubsData::IsSubscriber() const { return SubscriptionEndTime > TFUtils::EpochTimeUint(); }
Ptr<SubscriptionGroupData> PlayerSubsData::SubsGroup() const
{
    return SubscriptionGroupDataManager::Instance().GetData(SubscriptionGroupId);
}

uint32_t PlayerSubsData::SubscriptionEndTimeInStore() const
{
    return SubscriptionEndTime ? SubscriptionEndTime - uint32_t(MiscParams::Instance().SubscriptionBackupDuration) : 0;
}
std::string PlayerSubsData::GroupName() const { return SubsGroup() ? ZQXLocalization::Get(SubsGroup()->Name) : ""; }

// Looked up each time: the subscriptions are there before the marks are.
bool PlayerSubsData::IsNew() const
{
    return !SubscriptionEndTime && BadgingSystemManager_R48::HasInstance() &&
           BadgingSystemManager_R48::Instance()->GetStoreSubscriptionBadgeState(SubscriptionGroupId);
}

void PlayerSubsData::SetIsNewStatus(bool state)
{
    if (BadgingSystemManager_R48::HasInstance())
        BadgingSystemManager_R48::Instance()->SetStoreSubscriptionBadgeState(SubscriptionGroupId, state);
}

// ---- Packages

// The tunables may hide periods of this group.
static bool IsHidden(std::string_view group, BILLING_PERIOD period)
{
    return group == "Bronze" && MiscParams::Instance().SubsBronzeDurationBeHidden.Contains(period);
}

static List<Ptr<StoreData>> PacksOf(const std::string& group)
{
    List<Ptr<StoreData>> packs = StoreDataManager::Instance().GetAllSubsStoreDatas(group);
    StableSort(packs, [](const Ptr<StoreData>& a, const Ptr<StoreData>& b) { return a->BillingPeriod < b->BillingPeriod; });
    return packs;
}

Ptr<StoreData> PlayerSubsData::CurrentSubsStoreData(bool ignoresFirstTime) const
{
    const List<Ptr<StoreData>> packs = PacksOf(SubscriptionGroupId);
    if (IsSubscriber() && !CurrentSubscriberPackId.empty())
        return packs.Find([&](const Ptr<StoreData>& pack) { return pack->ProductID_Google == CurrentSubscriberPackId; });
    return packs.Find([&](const Ptr<StoreData>& pack) {
        return (ignoresFirstTime || pack->HasIntroductory == IsFirstTimeSubscriber()) &&
               !IsHidden(SubscriptionGroupId, pack->BillingPeriod);
    });
}

Ptr<StoreData> PlayerSubsData::PackOnOffer() const
{
    const Ptr<StoreData> pack = CurrentSubsStoreData();
    return pack ? pack : CurrentSubsStoreData(/*ignoresFirstTime=*/true);
}

bool PlayerSubsData::HideDuration(BILLING_PERIOD period, const Ptr<StoreData>& currentPack) const
{
    if (!currentPack) return true;
    if (IsSubscriber() && period == currentPack->BillingPeriod) return false; // what runs is always shown
    return IsHidden(SubscriptionGroupId, period);
}

Ptr<StoreData> PlayerSubsData::SubsStoreDataWithLowestPrice() const
{
    const bool hidesSome = SubscriptionGroupId == "Bronze";
    const Ptr<StoreData> current = hidesSome ? CurrentSubsStoreData() : nullptr;
    Ptr<StoreData> cheapest;
    for (const Ptr<StoreData>& pack : StoreDataManager::Instance().GetAllSubsStoreDatas(SubscriptionGroupId))
        if ((!hidesSome || !HideDuration(pack->BillingPeriod, current)) && (!cheapest || pack->PriceInUSD() < cheapest->PriceInUSD()))
            cheapest = pack;
    return cheapest;
}

List<Ptr<StoreData>> PlayerSubsData::PacksToShow(const Ptr<StoreData>& currentPack) const
{
    List<Ptr<StoreData>> shown;
    if (!currentPack) return shown;
    for (const Ptr<StoreData>& pack : PacksOf(SubscriptionGroupId)) {
        if (SubscriptionGroupId == "Bronze" && HideDuration(pack->BillingPeriod, currentPack)) continue;
        if (shown.empty() || shown.back()->BillingPeriod != pack->BillingPeriod) shown.Add(pack);
        else if (shown.back()->HasIntroductory != IsFirstTimeSubscriber()) shown.back() = pack;
    }
    return shown;
}

const List<std::string>& PlayerSubsData::ListAccessibleTours()
{
    if (m_toursKnown || !TutorialController::IsFTUEComplete()) return m_tours;
    m_toursKnown = true;
    if (Ptr<SubscriptionGroupData> group = SubsGroup()) {
        for (const std::string& id : group->PrivilegeIds) {
            Ptr<SubscriptionPrivilegeData> privilege = SubscriptionPrivilegesDataManager::Instance().GetData(id);
            if (privilege && privilege->Type == SubsPrivilegeType::pve_access) m_tours.Add(privilege->Value);
        }
    }
    return m_tours;
}

// ---- Rewards that come at fixed times

void PlayerSubsData::GetSubsInfo()
{
    constexpr uint32_t mTimeoutGetSubsInfo = 5;
    const uint32_t now = TFUtils::EpochTimeUint();
    if (mTimestampClientGetSubsInfo && now - mTimestampClientGetSubsInfo <= mTimeoutGetSubsInfo) return;
    mTimestampClientGetSubsInfo = now;
    const auto answered = [self = Weak<PlayerSubsData>(Self(this))](bool, const Value&) {
        if (const Ptr<PlayerSubsData> record = self.Lock()) record->mTimestampClientGetSubsInfo = 0;
    };
    Multiplayer::GetSubscriptionInfo(SubscriptionGroupId, answered)->AlsoIfLost()->Execute();
}

void PlayerSubsData::Recount(PlayerScheduleRewards& rewards)
{
    const int64_t now = TFUtils::EpochTimeUint(), last = std::exchange(rewards.mLastUpdateUnclaimCount, uint32_t(now));
    const int before = rewards.UnclaimCount;
    for (const int time : rewards.NextOccurrences)
        if (last < time && time <= now && uint32_t(time) != SubscriptionEndTimeInStore()) ++rewards.UnclaimCount;
    if (rewards.UnclaimCount != before) GetSubsInfo();
}

int PlayerSubsData::GetUnclaimCount(std::string_view scheduleID)
{
    PlayerScheduleRewards* const rewards = ScheduleRewards.Find(scheduleID);
    if (!rewards) return 0;
    Recount(*rewards);
    return rewards->UnclaimCount;
}

int PlayerSubsData::GetUnclaimCount()
{
    int count = 0;
    for (auto& [id, rewards] : ScheduleRewards) {
        Recount(rewards);
        count += rewards.UnclaimCount;
    }
    return count;
}

int PlayerSubsData::RemainTime(std::string_view scheduleID)
{
    PlayerScheduleRewards* const rewards = ScheduleRewards.Find(scheduleID);
    if (!rewards) return 0;
    Recount(*rewards);
    const int now = TFUtils::EpochTime();
    for (const int time : rewards->NextOccurrences) {
        if (uint32_t(time) == SubscriptionEndTimeInStore()) return int(SubscriptionEndTime) > now ? int(SubscriptionEndTime) : 0;
        if (time > now) return time;
    }
    return 0;
}

int PlayerSubsData::GetMinTimeForNextClaimReward()
{
    int first = 0;
    for (const auto& [id, rewards] : ScheduleRewards)
        if (const int time = RemainTime(id); time > 0 && (first == 0 || time < first)) first = time;
    return first;
}

int PlayerSubsData::RemainTimeDelta(int time) { return std::max(time - TFUtils::EpochTime(), 0); }

bool PlayerSubsData::isPlayerUsedSubscriber() const { return Preferences::GetInt("PlayerUsedSubscriber" + SubscriptionGroupId) == 1; }
void PlayerSubsData::SetPlayerUsedSubscriber(bool subscriber)
{
    Preferences::SetInt("PlayerUsedSubscriber" + SubscriptionGroupId, subscriber);
    Preferences::Save();
}
