#include "gacha/GrabBagRewards.h"

#include "engine/core/Map.h"
#include "engine/core/Sort.h"
#include "gacha/GrabBagMessages.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/WrestlerData.h"

#include <ranges>

using GrabBagRewards::Rewards;

static Ptr<RewardEntry> WithAmount(const Ptr<RewardEntry>& reward, int amount)
{
    const Ptr<RewardEntry> copy = New<RewardEntry>(*reward);
    copy->Amount = amount;
    return copy;
}

static bool BecamePoints(const Ptr<RewardEntry>& poster) { return poster->ItemRewarded->PosterUsage == PosterUsageType::TP; }

static int PointsOf(const Ptr<RewardEntry>& poster) { return poster->Amount * poster->ItemRewarded->Poster->TrainingPoint(); }

Ptr<RewardEntry> GrabBagRewards::GrabBagOpenDataToRewardEntry(const GrabBagOpenData& item)
{
    const Ptr<RewardEntry> reward = New<RewardEntry>(RewardEntry::GetRewardID(item.itemID, ':'), item.amount, /*weight*/ 0,
        /*dropLevel*/ -1, item.posterUsage, item.balance, /*isBonus*/ false, item.dataCache);
    if (!item.convertedToItemID.empty()) reward->ConvertedToItem = New<RewardEntry>(item.convertedToItemID, item.convertedToAmount);
    return reward;
}

// ---- Many bags at once

static bool IsSameBelt(const InventoryItem& first, const InventoryItem& second)
{
    const BeltItem_R39 &a = *first.BeltData, &b = *second.BeltData;
    return a.Rarity == b.Rarity && a.Group == b.Group && a.BeltBonusString == b.BeltBonusString;
}

static bool IsSameRune(const InventoryItem& first, const InventoryItem& second)
{
    const RuneItem_R39 &a = *first.RuneData, &b = *second.RuneData;
    if (a.Type != b.Type) return false;
    if (a.Type != RuneType::Buff) return a.data && b.data && a.data->ID == b.data->ID;
    return a.data->PrimaryEffect() == b.data->PrimaryEffect() && a.data->Rarity() == b.data->Rarity() && a.data->SlotID == b.data->SlotID &&
           a.data->StarLvl() == b.data->StarLvl() && a.Status == b.Status && a.data->RuneSetID() == b.data->RuneSetID();
}

static void CountIn(Rewards& kinds, const Ptr<RewardEntry>& reward, bool (*isSame)(const InventoryItem&, const InventoryItem&))
{
    const Ptr<RewardEntry> known =
        kinds.Find([&](const Ptr<RewardEntry>& kind) { return isSame(*kind->ItemRewarded, *reward->ItemRewarded); });
    if (known) known->Amount++;
    else kinds.Add(WithAmount(reward, reward->Amount));
}

Rewards GrabBagRewards::Compact(const Rewards& rewards)
{
    Rewards compact, posters, belts, runes;
    Map<GemType, Ptr<RewardEntry>> pointsByColor;
    for (const Ptr<RewardEntry>& reward : std::views::reverse(rewards)) {
        const InventoryItemType type = reward->GetItemType();
        if (reward->IsTPPoster() && BecamePoints(reward)) {
            Ptr<RewardEntry>& sum = pointsByColor.Make(reward->ItemRewarded->Poster->AbilityColor());
            if (!sum) sum = WithAmount(reward, 0);
            sum->Amount += PointsOf(reward);
        } else if (type == InventoryItemType::Poster) {
            posters.Add(reward);
        } else if (type == InventoryItemType::BeltItem) {
            CountIn(belts, reward, IsSameBelt);
        } else if (type == InventoryItemType::RuneItem) {
            CountIn(runes, reward, IsSameRune);
        } else {
            compact.Add(reward);
        }
    }
    std::ranges::reverse(compact);
    // So the bar of a superstar's shards only ever grows during the reveal.
    StableSort(posters, [](const auto& a, const auto& b) { return a->ItemRewarded->Balance < b->ItemRewarded->Balance; });
    compact.AddAll(posters);
    for (const auto& [color, sum] : pointsByColor) compact.Add(sum);
    compact.AddAll(belts);
    compact.AddAll(runes);
    return compact;
}

// ---- The summary

static constexpr int kBehindAllNew = -99999; // added to the rank of what the player had before

// Each of these arranges the entries of one skin or superstar, and answers their rank.
static int ArrangeSkins(Rewards& skins)
{
    const Ptr<RewardEntry> kept = skins.Find([](const Ptr<RewardEntry>& skin) { return !skin->ConvertedToItem; });
    if (!kept) return skins.front()->ConvertedToItem->Amount + kBehindAllNew;
    if (skins.front()->ConvertedToItem) std::swap(skins[0], skins[1]);
    return kept->ItemRewarded->Skin->DisplayOrder();
}

static int ArrangePosters(Rewards& posters)
{
    Rewards kept, duplicates;
    int shards = 0;
    for (const Ptr<RewardEntry>& poster : posters) {
        (BecamePoints(poster) ? duplicates : kept).Add(poster);
        if (BecamePoints(poster)) shards += PointsOf(poster);
    }
    if (kept.empty()) {
        posters = {WithAmount(duplicates.front(), shards)};
        return shards + kBehindAllNew;
    }
    posters = kept;
    if (!duplicates.empty()) posters.Add(WithAmount(duplicates.back(), shards));
    return kept.front()->GetRecruit()->TierRarityToInt();
}

static void AddByRank(Rewards& sorted, Map<std::string, Rewards>& groups, int (*arrange)(Rewards&))
{
    List<std::pair<int, const Rewards*>> ranked;
    for (auto& [id, group] : groups) ranked.Add({arrange(group), &group});
    StableSort(ranked, [](const auto& a, const auto& b) { return a.first > b.first; });
    for (const auto& [rank, group] : ranked) sorted.AddAll(*group);
}

Rewards GrabBagRewards::SumUp(const Rewards& rewards)
{
    Rewards summed;
    Map<std::string, Ptr<RewardEntry>> known;
    for (const Ptr<RewardEntry>& reward : rewards) {
        const InventoryItemType type = reward->GetItemType();
        const bool isCounted = type == InventoryItemType::Currency || type == InventoryItemType::Token || type == InventoryItemType::Shard;
        Ptr<RewardEntry>* const same = isCounted ? &known.Make(reward->ItemRewarded->GetItemID()) : nullptr;
        if (same && *same) (*same)->Amount += reward->Amount;
        else summed.Add(same ? * same = WithAmount(reward, reward->Amount) : reward);
    }
    return summed;
}

Rewards GrabBagRewards::SortSummaryRewarded(const Rewards& rewards)
{
    Rewards sorted, training, rest;
    Map<std::string, Rewards> superstars, skins;
    for (const Ptr<RewardEntry>& reward : SumUp(rewards)) {
        const InventoryItemType type = reward->GetItemType();
        const Ptr<InventoryItem>& item = reward->ItemRewarded;
        const Ptr<WrestlerData> superstar = reward->GetRecruit();
        if (type == InventoryItemType::Currency && item->Currency->ID == "HardCurrency") sorted.Insert(0, reward);
        else if (type == InventoryItemType::Currency && item->Currency->ID == "SoftCurrency") sorted.Add(reward);
        else if (superstar) superstars.Make(superstar->GroupID()).Add(reward);
        else if (type == InventoryItemType::Poster) training.Add(reward);
        else if (type == InventoryItemType::Skin) skins.Make(item->Skin->ID).Add(reward);
        else rest.Add(reward);
    }
    AddByRank(sorted, superstars, ArrangePosters);
    AddByRank(sorted, skins, ArrangeSkins);
    for (Rewards* list : {&training, &rest}) {
        StableSort(*list, [](const auto& a, const auto& b) { return a->Amount > b->Amount; });
        sorted.AddAll(*list);
    }
    return sorted;
}
