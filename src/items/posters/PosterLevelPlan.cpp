#include "items/posters/PosterLevelPlan.h"

#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

#include <algorithm>

void PosterLevelPlan::Begin(const Ptr<MomentPosterItem>& poster, List<Giver> givers)
{
    m_poster = poster;
    m_givers = std::move(givers);
    m_levels = 0;
}

int PosterLevelPlan::TopLevel() const { return m_poster->RarityData ? m_poster->RarityData->MaxLevel : m_poster->Level; }

Ptr<MomentPosterLevelData> PosterLevelPlan::RowAfter(int levels) const
{
    const int level = m_poster->Level + levels + 1;
    if (!m_poster->TierData || level > TopLevel()) return nullptr;
    return MomentPosterLevelDataManager::Instance().GetDataByTierAndLevel(m_poster->TierData->ID, level);
}

int64_t PosterLevelPlan::CheckExpRequire(int levels) const
{
    int64_t sum = 0;
    for (int i = 0; i < levels; ++i)
        if (const Ptr<MomentPosterLevelData> row = RowAfter(i)) sum += row->ExpRequirement;
    return sum;
}

int PosterLevelPlan::LevelsWith(int64_t experience) const
{
    int levels = 0;
    for (Ptr<MomentPosterLevelData> row; (row = RowAfter(levels)) && experience >= row->ExpRequirement; ++levels)
        experience -= row->ExpRequirement;
    return levels;
}

int64_t PosterLevelPlan::CheckShardPicked() const
{
    int64_t sum = m_poster->Exp;
    for (const Giver& giver : m_givers) sum += int64_t(giver->rate) * giver->shardPicked;
    return sum;
}
int64_t PosterLevelPlan::MaxShardConvertable() const
{
    int64_t sum = m_poster->Exp;
    for (const Giver& giver : m_givers)
        if (giver->isSelected) sum += int64_t(giver->rate) * giver->owned;
    return sum;
}
bool PosterLevelPlan::HasSelected() const { return MaxShardConvertable() > m_poster->Exp; }

int PosterLevelPlan::ReachableLevels() const { return LevelsWith(MaxShardConvertable()); }

int PosterLevelPlan::PayableLevels(Cost purse) const
{
    int levels = 0;
    for (const int most = ReachableLevels(); levels < most; ++levels) {
        const Ptr<MomentPosterLevelData> row = RowAfter(levels);
        if (purse.soft < row->SoftCurrencyRequirement || purse.moment < row->MomentCoinRequirement) break;
        purse.soft -= row->SoftCurrencyRequirement;
        purse.moment -= row->MomentCoinRequirement;
    }
    return levels;
}

void PosterLevelPlan::SetLevels(int levels)
{
    m_levels = std::clamp(levels, 0, ReachableLevels());
    for (const Giver& giver : m_givers) giver->shardPicked = 0;
    if (m_levels > 0) IncreaseShardToTargetAmount(CheckExpRequire(m_levels) - m_poster->Exp);
}

// From the first superstar to the last, as many as are still missing.
void PosterLevelPlan::IncreaseShardToTargetAmount(int64_t experience)
{
    for (const Giver& giver : m_givers) {
        if (!giver->isSelected || giver->rate <= 0 || experience <= 0) continue;
        giver->shardPicked = int(std::min<int64_t>((experience + giver->rate - 1) / giver->rate, giver->owned));
        experience -= int64_t(giver->rate) * giver->shardPicked;
    }
}

void PosterLevelPlan::Toggle(ShardConversionWrestlerTileData& giver)
{
    giver.isSelected = !giver.isSelected;
    giver.shardPicked = 0;
    SetLevels(std::min(m_levels, LevelsWith(CheckShardPicked())));
}

void PosterLevelPlan::SelectAll(bool selected)
{
    for (const Giver& giver : m_givers) giver->isSelected = selected;
    SetLevels(0);
}

PosterLevelPlan::Cost PosterLevelPlan::Price() const
{
    Cost cost;
    for (int i = 0; i < std::max(m_levels, 1); ++i)
        if (const Ptr<MomentPosterLevelData> row = RowAfter(i)) {
            cost.soft += row->SoftCurrencyRequirement;
            cost.moment += row->MomentCoinRequirement;
        }
    return cost;
}

GroupLevelMilestone PosterLevelPlan::Milestone() const
{
    const Ptr<MomentPosterLevelData> row = RowAfter(m_levels);
    return {m_poster->Level + m_levels, row, CheckShardPicked() - CheckExpRequire(m_levels), row ? row->ExpRequirement : 0};
}

Map<std::string, int> PosterLevelPlan::ShardsByID() const
{
    Map<std::string, int> shards;
    for (const Giver& giver : m_givers)
        if (giver->shardPicked > 0) shards.Set(std::string(giver->wrestler->Form->ID), giver->shardPicked);
    return shards;
}
