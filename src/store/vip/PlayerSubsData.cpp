#include "store/vip/PlayerSubsData.h"

#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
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
    if (end) isNew = false;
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
        onUpdateSubsScheduleRewardsByScheduleID(*this, id);
    }
    onUpdateSubsScheduleRewards();
}

bool PlayerSubsData::IsSubscriber() const { return SubscriptionEndTime > TFUtils::EpochTimeUint(); }
Ptr<SubscriptionGroupData> PlayerSubsData::SubsGroup() const
{
    return SubscriptionGroupDataManager::Instance().GetData(SubscriptionGroupId);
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

int PlayerSubsData::GetUnclaimCount() const
{
    int count = 0;
    for (const auto& [id, reward] : ScheduleRewards) count += reward.UnclaimCount;
    return count;
}

int PlayerSubsData::RemainTime(std::string_view scheduleID) const
{
    NOT_BUILT(); // counting the rewards whose times have passed
    return ScheduleRewards.Get(scheduleID).NextOccurrences.Find([](int time) { return time > TFUtils::EpochTime(); });
}

int PlayerSubsData::RemainTimeDelta(int time) { return std::max(time - TFUtils::EpochTime(), 0); }

bool PlayerSubsData::isPlayerUsedSubscriber() const { return Preferences::GetInt("PlayerUsedSubscriber" + SubscriptionGroupId) == 1; }
void PlayerSubsData::SetPlayerUsedSubscriber(bool subscriber)
{
    Preferences::SetInt("PlayerUsedSubscriber" + SubscriptionGroupId, subscriber);
    Preferences::Save();
}
