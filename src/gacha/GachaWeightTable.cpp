/*
 * Notes the drops of one table and turns them into rewards when they are first asked for. AddEntry
 * and AddSegmentData fill it, WeightEntries resolves the notes, and the top and possible rewards
 * are picked from copies of its list. Ids of pools are passed over there; GetAllPossibleRewards
 * finds them in WeightEntriesDict and adds what the pools hold.
 */
#include "gacha/GachaWeightTable.h"
#include "engine/core/Sort.h"
#include "gacha/GachaPoolDataManager.h"
#include "items/RewardEntry.h"

#include <utility>

static constexpr int kTopRewards = 10;

void GachaWeightTable::AddEntry(Drop drop)
{
    // A repeated id keeps its first weight here, yet each of its drops is still noted below.
    if (!WeightEntriesDict.Contains(drop.itemID)) WeightEntriesDict.Add(drop.itemID, drop.weight);
    m_unresolved.Add(std::move(drop));
}

void GachaWeightTable::AddSegmentData(std::string_view itemID, int minLeague, int maxLeague)
{
    m_segments.Make(itemID).Add({minLeague, maxLeague});
}

const GachaWeightTable::Rewards& GachaWeightTable::WeightEntries()
{
    // The exchange empties the notes, so each drop is resolved once and later ones are appended by
    // the next call. The pools must be loaded by then: a pool id not yet known is taken for an
    // item and not looked at again.
    for (const Drop& drop : std::exchange(m_unresolved, {})) {
        if (GachaPoolDataManager::Instance().ContainsKey(drop.itemID)) continue;
        const Ptr<RewardEntry> entry = drop.poster
                                           ? New<RewardEntry>(drop.itemID, drop.amount, drop.weight, drop.dropLevel, drop.poster, Value())
                                           : New<RewardEntry>(drop.itemID, drop.amount, drop.weight, drop.dropLevel);
        if (!entry->ItemRewarded) continue;
        entry->Priority = drop.priority;
        entry->ExtraRewardSkinID = drop.skinID;
        m_entries.Add(entry);
    }
    return m_entries;
}

List<std::string> GachaWeightTable::WeightEntriesSkins()
{
    List<std::string> skins;
    for (const Ptr<RewardEntry>& entry : WeightEntries()) skins.Add(entry->ExtraRewardSkinID);
    return skins;
}

// ---- Top rewards

const GachaWeightTable::Rewards& GachaWeightTable::TopRewards()
{
    // The list is kept once it has something in it. Drops added after that show up only when
    // CompleteInitialization runs again.
    if (m_topRewards.empty()) CompleteInitialization();
    return m_topRewards;
}

void GachaWeightTable::CompleteInitialization() { m_topRewards = GetTopRewards(kTopRewards); }

GachaWeightTable::Rewards GachaWeightTable::GetTopRewards(int limit)
{
    if (limit <= 0) return {};
    Rewards top = WeightEntries();
    // Priority 0 still counts as one; only negative values such as kNoPriority drop out.
    top.RemoveIf([](const Ptr<RewardEntry>& entry) { return entry->Priority < 0; });
    if (!top.empty()) {
        StableSort(top, ComparePriority);
        if (top.Count() > limit) top.resize(size_t(limit));
        return top;
    }

    top = WeightEntries();
    StableSort(top, CompareWeight);
    if (top.Count() <= limit) return top;
    // Ties with the last place stay: with limit 3 and weights 1, 2, 2, 2, 5 this is 2, and four
    // entries remain.
    const int lastWeight = top[size_t(limit - 1)]->Weight;
    top.RemoveIf([&](const Ptr<RewardEntry>& entry) { return entry->Weight > lastWeight; });
    return top;
}

// ---- By league

GachaWeightTable::Rewards GachaWeightTable::GetAllPossibleRewards(int leagueLevel)
{
    Rewards rewards = WeightEntries();
    rewards.RemoveIf([&](const Ptr<RewardEntry>& entry) { return !isLeagueLevelAccess(entry->itemID, leagueLevel); });

    // The league is asked only of the pool's id; its drops come along without a check of their
    // own.
    for (const auto& [id, weight] : WeightEntriesDict) {
        const Ptr<GachaWeightTable> pool = GachaPoolDataManager::Instance().GetData(id);
        if (!pool || !isLeagueLevelAccess(id, leagueLevel)) continue;
        rewards.AddAll(pool->WeightEntries());
        for (const std::string& skinID : pool->WeightEntriesSkins()) {
            if (skinID.empty()) continue;
            if (const auto skin = New<RewardEntry>(skinID, 1); skin->ItemRewarded) rewards.Add(skin);
        }
    }
    StableSort(rewards, ComparePriorityAcsending);
    return rewards;
}

bool GachaWeightTable::isLeagueLevelAccess(std::string_view itemID, int leagueLevel) const
{
    const List<LeagueLevelSegment>* segments = m_segments.Find(itemID);
    // An item without segments is open to no league, and one with the segment 0 to 0 only to
    // league 0.
    return segments && segments->Any([&](const LeagueLevelSegment& segment) { return segment.Covers(leagueLevel); });
}

bool GachaWeightTable::hasSegment(int leagueLevel) const
{
    return std::ranges::any_of(m_segments, [&](const auto& item) { return isLeagueLevelAccess(item.key, leagueLevel); });
}

bool GachaWeightTable::CompareWeight(const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b) { return a->Weight < b->Weight; }
bool GachaWeightTable::ComparePriority(const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b) { return a->Priority > b->Priority; }
bool GachaWeightTable::ComparePriorityAcsending(const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b) { return a->Priority < b->Priority; }
