#include "events/contests/RBEProgressData_UIBattle_R44.h"

#include "core/TFUtils.h"
#include "items/RewardEntry.h"

RBEProgressData_UIBattle_R44::RBEProgressData_UIBattle_R44(Ptr<RBEUser> user, const Value& progress)
    : RBEProgressData_UIBattle_R44(std::move(user), TFUtils::LoadInt(progress, "old_point", 0))
{
    UpdateData(progress);
}

void RBEProgressData_UIBattle_R44::UpdateData(const Value& progress)
{
    const Value* inventory = progress.IsMap() ? progress.Find("inventory") : nullptr;
    if (!inventory || !inventory->IsMap()) return;
    for (const auto& [reward, record] : inventory->Map())
        UpdateDataR55(reward, TFUtils::LoadInt(record, "amount", 0), TFUtils::LoadInt(record, "added_point", 0));
}

void RBEProgressData_UIBattle_R44::UpdateDataR55(std::string_view rewardID, int amount, int addedPoint)
{
    const std::string id(rewardID);
    const int known = m_pointAverage.Contains(id) ? m_pointAverage.Get(id) : 0;
    if (amount == 0) return;
    const int rate = addedPoint / amount;
    m_pointAverage.Set(id, known == 0 ? rate : (known + rate) / 2);
}

int RBEProgressData_UIBattle_R44::PointsOf(const RewardEntry& reward) const
{
    return m_pointAverage.Contains(reward.itemID) ? reward.Amount * m_pointAverage.Get(reward.itemID) : 0;
}

std::optional<RBEProgressBarData_UIBattle_R44> RBEProgressData_UIBattle_R44::GetRBEProgressBarDataForReward(
    const List<Ptr<RewardEntry>>& rewards)
{
    int points = 0;
    for (const Ptr<RewardEntry>& reward : rewards)
        if (reward) points += PointsOf(*reward);
    if (points < 1) return std::nullopt;
    return RBEProgressBarData_UIBattle_R44{user, std::exchange(mLastRBEPoint, mLastRBEPoint + points), points};
}
