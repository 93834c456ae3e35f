#include "gacha/IListExtensions.h"

#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

namespace {

enum class Shelf { Superstars, Skins, TrainingPoints, Tokens, Currencies, Shards, Runes, Belts, None };

Shelf ShelfOf(const RewardItem& reward)
{
    if (!reward.MainRewardEntry) return Shelf::None;
    switch (reward.MainRewardEntry->GetItemType()) {
    case InventoryItemType::Poster: return reward.MainRewardEntry->IsSSPoster() ? Shelf::Superstars : Shelf::TrainingPoints;
    case InventoryItemType::Skin: return Shelf::Skins;
    case InventoryItemType::Token: return Shelf::Tokens;
    case InventoryItemType::Currency: return Shelf::Currencies;
    case InventoryItemType::Shard: return Shelf::Shards;
    case InventoryItemType::RuneItem: return Shelf::Runes;
    case InventoryItemType::BeltItem: return Shelf::Belts;
    default: return Shelf::None;
    }
}

auto WorthOfSuperstar(const RewardItem& reward)
{
    const Ptr<WrestlerData> superstar = reward.MainRewardEntry->GetRecruit();
    return std::tuple(superstar->Rarity(), superstar->Tier(), !reward.IsDuplicatedMainRewardEntry);
}

// The same for each amount, so that a smaller one comes after a larger one.
static std::string NameOfMany(const RewardEntry& entry) { return entry.nameOverride.empty() ? entry.DisplayName(0) : entry.nameOverride; }

bool CurrencyComesFirst(const RewardEntry& a, const RewardEntry& b)
{
    const CurrencyCategoryEnum categoryA = a.ItemRewarded->Currency->CurrencyCategory;
    const CurrencyCategoryEnum categoryB = b.ItemRewarded->Currency->CurrencyCategory;
    if (categoryA != categoryB) return categoryA > categoryB;
    const int byName = CompareLinguistic(NameOfMany(a), NameOfMany(b));
    return byName != 0 ? byName < 0 : a.Amount > b.Amount;
}

bool ComesFirst(const RewardItem& first, const RewardItem& second)
{
    const Shelf shelf = ShelfOf(first);
    if (shelf != ShelfOf(second)) return shelf < ShelfOf(second);
    const InventoryItem &a = *first.MainRewardEntry->ItemRewarded, &b = *second.MainRewardEntry->ItemRewarded;
    switch (shelf) {
    case Shelf::Superstars: return WorthOfSuperstar(first) > WorthOfSuperstar(second);
    case Shelf::TrainingPoints: return a.Poster->TrainingPoint() > b.Poster->TrainingPoint();
    case Shelf::Tokens: return a.Token->Rarity > b.Token->Rarity;
    case Shelf::Currencies: return CurrencyComesFirst(*first.MainRewardEntry, *second.MainRewardEntry);
    case Shelf::Shards: return first.MainRewardEntry->Amount > second.MainRewardEntry->Amount;
    case Shelf::Runes: return a.RuneData->Rarity() > b.RuneData->Rarity();
    case Shelf::Belts: return CompareLinguistic(a.BeltData->Rarity, b.BeltData->Rarity) > 0;
    default: return false;
    }
}

} // namespace

List<RewardItem> IListExtensions::GetSortedListRewardItems(const List<RewardItem>& items)
{
    List<RewardItem> sorted = items;
    sorted.RemoveIf([](const RewardItem& item) { return ShelfOf(item) == Shelf::None; });
    StableSort(sorted, ComesFirst);
    return sorted;
}
