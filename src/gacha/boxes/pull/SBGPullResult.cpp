#include "gacha/boxes/pull/SBGPullResult.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Sort.h"
#include "gacha/boxes/SBGWeightTableData.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/WrestlerData.h"

// ---- Reading it

SBGPullResult::SBGPullResult(const Value& reply, const SBGWeightTableData& table)
{
    _rewardLeftInBoxAfterThisBulkPull = TFUtils::LoadInt(reply, "box_amount", 1);
    pointEarned = TFUtils::LoadInt(reply, "points_earned", -1);
    lastestPoint = TFUtils::LoadInt(reply, "progress_point", -1);
    if (const Value* records = reply.Find("items"); records && records->IsList())
        for (const Value& record : records->List()) Guarded("a reward of a social box", [&] { ReadReward(record, table); });
    rewardsItems = PlayerInfoScriptExtension::GetRewardItemsFromRewardEntries_R32(rewardsEntries);
    if (const Value* records = reply.Find("bonus"); records && records->IsList())
        for (const Value& record : records->List())
            bonusRewards.Add(
                New<RewardEntry>(New<InventoryItem>(TFUtils::LoadString(record, "item_id", "")), TFUtils::LoadInt(record, "quantity", 1)));
    ReadBoosts(reply);
}

// For servers that leave it out. Training points are the player's at once.
static PosterUsageType DebugAddPosterUsageInfomation(const std::string& itemID)
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(itemID);
    if (!poster) return PosterUsageType::None;
    LKResourceData& resources = PlayerInfoScript::Resources();
    if (const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit()) {
        const Ptr<WrestlerItem> owned = resources.GetWrestlerBySSGroupID(recruit->GroupID());
        if (!owned) return PosterUsageType::New;
        if (owned->CanFuse(*poster)) return PosterUsageType::Fuse;
        owned->SS_TP_Pool += poster->TrainingPoint();
        return PosterUsageType::TP;
    }
    resources.Color_TP_Pools.Make(std::string(NameOf(poster->AbilityColor()))) += poster->TrainingPoint();
    return PosterUsageType::TP;
}

static bool IsColorPoster(const RewardEntry& entry) { return entry.IsTPPoster() && entry.ItemRewarded->PosterUsage == PosterUsageType::TP; }

void SBGPullResult::ReadReward(const Value& record, const SBGWeightTableData& table)
{
    const int index = record["item_index"].To<int>();
    if (!table.Has(index)) throw ValueError("item_index");
    const std::string& id = table.ItemsID[size_t(index)];
    const Value* usage = record.Find("poster_usage");
    const auto entry = New<RewardEntry>(id, 1, 0, -1, usage ? PosterUsageType(usage->To<int>()) : DebugAddPosterUsageInfomation(id),
        record["balance"].To<int>(), TFUtils::LoadBool(record, "is_bonus_item", false));
    if (!entry->ItemRewarded) throw ValueError(id);
    if (const std::string other = TFUtils::LoadString(record, "converted_to", ""); !other.empty())
        entry->ConvertedToItem = New<RewardEntry>(other, TFUtils::LoadInt(record, "converted_to_amount", 0));
    entry->subQuantity = IsColorPoster(*entry) ? entry->ItemRewarded->Poster->TrainingPoint() : table.QuantityPerAmount[size_t(index)];

    rewardsIndexes.Add(index);
    rewardsEntries.Add(entry);
}

// For each reward the boosts of that moment: the last one is what it has brought, if anything.
void SBGPullResult::ReadBoosts(const Value& reply)
{
    const auto idOf = [](const Value& boost) { return boost.Contains("boost_id") ? boost["boost_id"].To<std::string>() : ""; };
    if (const Value* rewards = reply.Find("actived_personal_boosts"); rewards && rewards->IsList()) {
        for (int reward = 0; reward < rewards->List().Count(); reward++) {
            const Value& boosts = rewards->List()[size_t(reward)];
            if (!boosts.IsList() || boosts.List().empty()) continue;
            if (const std::string won = idOf(boosts.List().back()); !won.empty()) newPersonalBoostsOnPulling.Set(reward, won);
            for (int i = 0; reward == 0 && i + 1 < boosts.List().Count(); i++)
                previousActivePersonalBoosts.Add(idOf(boosts.List()[size_t(i)]));
        }
    }
    if (const Value* boosts = reply.Find("actived_shared_boosts"); boosts && boosts->IsList())
        for (const Value& boost : boosts->List())
            if (const std::string id = idOf(boost); !id.empty()) sharedBoosts.Add(id);
}

// ---- The summary

namespace {

using Entries = List<Ptr<RewardEntry>>;

// Rewards by what they are; each key in the order in which it came first.
struct Merged {
    Map<std::string, Ptr<RewardEntry>> entries;

    // The first one of its kind stays and carries the sum.
    void Add(const std::string& key, const Ptr<RewardEntry>& entry, int each)
    {
        const int amount = entry->Amount * each;
        if (const Ptr<RewardEntry>* first = entries.Find(key)) {
            (*first)->Amount += amount;
            return;
        }
        entry->Amount = amount;
        entries.Set(key, entry);
    }
};

struct Ranked {
    int rank = 0;
    Entries entries;
};

Entries HighestFirst(List<Ranked> lists)
{
    StableSort(lists, [](const Ranked& a, const Ranked& b) { return a.rank > b.rank; });
    Entries all;
    for (const Ranked& list : lists) all.AddAll(list.entries);
    return all;
}

// All second posters of a superstar become one, with their training points. Who brings nothing else comes last.
Ranked RankSuperstar(const Entries& posters)
{
    constexpr int kLast = -99999;
    Ranked ranked;
    Ptr<RewardEntry> second;
    int points = 0;
    for (const Ptr<RewardEntry>& entry : posters) {
        if (entry->ItemRewarded->PosterUsage == PosterUsageType::TP) {
            points += entry->Amount * entry->ItemRewarded->Poster->TrainingPoint();
            second = entry;
            continue;
        }
        if (ranked.entries.empty()) ranked.rank = entry->GetRecruit()->TierRarityToInt();
        ranked.entries.Add(entry);
    }
    if (!second) return ranked;
    if (ranked.entries.empty()) {
        second = posters[0];
        ranked.rank = points + kLast;
    }
    second->Amount = points;
    ranked.entries.Add(second);
    return ranked;
}

} // namespace

List<Ptr<RewardEntry>> SBGPullResult::SortSummaryRewarded(const List<Ptr<RewardEntry>>& entries)
{
    Merged hard, soft, convertedSkins, colorPosters, shards, others;
    Map<std::string, Entries> superstars, skins;
    for (const Ptr<RewardEntry>& entry : entries) {
        const InventoryItem& item = *entry->ItemRewarded;
        const std::string id = item.GetItemID();
        if (item.ItemType == InventoryItemType::Currency && item.Currency->ID == "HardCurrency") hard.Add(id, entry, entry->subQuantity);
        else if (item.ItemType == InventoryItemType::Currency && item.Currency->ID == "SoftCurrency")
            soft.Add(id, entry, entry->subQuantity);
        else if (IsColorPoster(*entry))
            colorPosters.Add(std::string(NameOf(item.Poster->AbilityColor())), entry, item.Poster->TrainingPoint());
        else if (entry->IsSSPoster()) superstars.Make(std::string(entry->GetRecruit()->GroupID())).Add(entry);
        else if (item.ItemType == InventoryItemType::Skin && entry->ConvertedToItem)
            convertedSkins.Add(id, entry, entry->ConvertedToItem->Amount);
        else if (item.ItemType == InventoryItemType::Skin) skins.Make(id).Add(entry);
        else (entry->IsShard() ? shards : others).Add(id, entry, entry->subQuantity);
    }

    List<Ranked> rankedSuperstars, rankedSkins;
    for (const auto& [group, posters] : superstars) rankedSuperstars.Add(RankSuperstar(posters));
    for (const auto& [id, same] : skins) rankedSkins.Add({same[0]->ItemRewarded->Skin->DisplayOrder(), same});

    Entries sorted;
    const auto append = [&](const Merged& merged) {
        for (const auto& [id, entry] : merged.entries) sorted.Add(entry);
    };
    append(hard);
    append(soft);
    sorted.AddAll(HighestFirst(std::move(rankedSuperstars)));
    sorted.AddAll(HighestFirst(std::move(rankedSkins)));
    append(convertedSkins);
    append(colorPosters);
    append(shards);
    append(others);
    return sorted;
}
