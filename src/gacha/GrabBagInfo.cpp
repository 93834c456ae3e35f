#include "gacha/GrabBagInfo.h"

#include "battle/rules/Enums.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabBagMysteryData.h"
#include "gacha/GrabBagPoolData.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

using Type = GrabBagInfo::PoolItemType;

// ---- One possible reward

static Type TypeOfSuperstarPoster(GemType color)
{
    switch (color) {
    case GemType::Blue: return Type::PosterWrestlerAcrobat;
    case GemType::Red: return Type::PosterWrestlerPowerhouse;
    case GemType::Yellow: return Type::PosterWrestlerShowboat;
    case GemType::Black: return Type::PosterWrestlerStriker;
    case GemType::Green: return Type::PosterWrestlerTechnician;
    case GemType::Purple: return Type::PosterWrestlerTrickster;
    default: return Type::PosterWrestler;
    }
}

static Type TypeOfCurrency(const CurrencyData& currency)
{
    if (currency.CurrencyCategory != CurrencyCategoryEnum::NormalCurrency) return Type::Currency;
    if (currency.ID == "HardCurrency") return Type::CurrencyHard;
    if (currency.ID == "SoftCurrency") return Type::CurrencySoft;
    return Type::Currency;
}

GrabBagInfo::PoolItemData::PoolItemData(Ptr<GrabBagPoolData> row, int weight)
    : inventory(row->GenerateInventoryItem()), grabBagPool(std::move(row)), weight(weight)
{
    if (!inventory) return;
    switch (inventory->ItemType) {
    case InventoryItemType::Poster: {
        const PosterData& poster = *inventory->Poster;
        type = poster.IsTPPoster() ? Type::PosterTP : TypeOfSuperstarPoster(poster.AbilityColor());
        val = poster.IsTPPoster() ? poster.TrainingPoint() : poster.Rarity();
        if (const Ptr<WrestlerData> superstar = poster.WrestlerToRecruit()) tier = superstar->Tier();
        return;
    }
    case InventoryItemType::Skin:
        type = Type::Skin;
        val = 1;
        return;
    case InventoryItemType::Token:
        type = Type::Token;
        TokenRarity = inventory->Token->Rarity;
        if (const List<std::string> parts = Split(inventory->Token->ID, '_'); parts.size() > 1) tokenTier = parts[1];
        val = 1;
        break;
    case InventoryItemType::Currency: type = TypeOfCurrency(*inventory->Currency); break;
    case InventoryItemType::Shard: type = Type::Shard; break;
    case InventoryItemType::BeltGen: type = Type::BeltGen; break;
    case InventoryItemType::BuffRuneGen: type = Type::BuffRuneGen; break;
    case InventoryItemType::SkillRuneGen: type = Type::SkillRuneGen; break;
    default: return;
    }
    const List<std::string> parts = Split(grabBagPool->ItemID, ':');
    if (int amount; parts.size() > 1 && TryParseNumber(parts[1], amount)) val = amount;
}

std::string GrabBagInfo::PoolItemData::tierString() const { return WrestlerTIerExtensions::ToLocalizedString(tier); }

// ---- Groups

Ptr<GrabBagMysteryData> GrabBagInfo::PoolGroup::MysteryData() const
{
    if (type() == Type::Currency) {
        const CurrencyData& currency = *items.front().inventory->Currency;
        return New<GrabBagMysteryData>(GrabBagMysteryData{{}, currency.IconTexture, currency.CurrencyName(), currency.Description});
    }
    const Ptr<GrabBagMysteryData> row =
        GrabBagMysteryDataManager::Instance().GetMysteryData(type(), items.empty() ? nullptr : &items.front());
    if (row && (type() == Type::CurrencySoft || type() == Type::CurrencyHard))
        row->titleKey = items.front().inventory->Currency->CurrencyNameUnlocalized();
    return row;
}

bool GrabBagInfo::PoolGroup::IsItemClickable() const { return type() != Type::Token || !items.front().tokenTier.empty(); }

void GrabBagInfo::PoolGroup::SortItemsByWorth()
{
    const bool holdsTokens = type() == Type::Token;
    const auto worth = [holdsTokens](const PoolItemData& item) { return std::pair(item.tier, holdsTokens ? item.TokenRarity : item.val); };
    StableSort(items, [&](const PoolItemData& a, const PoolItemData& b) {
        if (worth(a) != worth(b)) return worth(a) < worth(b);
        return CompareLinguistic(a.inventory->GetItemID(), b.inventory->GetItemID()) < 0;
    });
}

static bool ShareATile(const GrabBagInfo::PoolItemData& a, const GrabBagInfo::PoolItemData& b)
{
    if (a.type != b.type) return false;
    if (a.type == Type::Token) return a.tokenTier == b.tokenTier;
    if (a.type == Type::Currency || a.type == Type::Skin || a.type == Type::Shard)
        return a.inventory->GetItemID() == b.inventory->GetItemID();
    return true;
}

List<GrabBagInfo::PoolGroup> GrabBagInfo::GeneratePool(int limitedPools) const
{
    List<PoolGroup> groups;
    const Ptr<GrabBagData> row = data();
    if (!row) return groups;
    const int poolCount = limitedPools == kAllPools ? row->BagPoolIDs.Count() : std::min(limitedPools, row->BagPoolIDs.Count());
    for (int pool = 0; pool < poolCount; pool++) {
        const List<GrabBagPoolWeight>* entries =
            GrabBagPoolDataManager::Instance().GetPoolDataListByWeightID(row->BagPoolIDs[size_t(pool)]);
        if (!entries) continue;
        for (const GrabBagPoolWeight& entry : *entries) {
            const PoolItemData item(entry.data, entry.weight);
            if (item.type == Type::Invalid) continue;
            const int place = groups.FindIndex([&](const PoolGroup& group) { return ShareATile(group.items.front(), item); });
            PoolGroup& group = place < 0 ? groups.emplace_back() : groups[size_t(place)];
            group.items.Add(item);
        }
    }
    StableSort(groups, [](const PoolGroup& a, const PoolGroup& b) { return a.type() < b.type(); });
    for (PoolGroup& group : groups) group.SortItemsByWorth();
    return groups;
}

// ---- The bag

Ptr<GrabBagInfo> GrabBagInfo::OfAvailable(Ptr<GrabBag> bag) { return New<GrabBagInfo>(GrabBagInfo{std::move(bag), nullptr}); }
Ptr<GrabBagInfo> GrabBagInfo::OfUnclaimed(Ptr<GrabBag> bag) { return New<GrabBagInfo>(GrabBagInfo{nullptr, std::move(bag)}); }

Ptr<GrabBagData> GrabBagInfo::data() const { return Bag() ? Bag()->Data : nullptr; }
bool GrabBagInfo::useToken() const { return Bag() && Bag()->useToken; }
int GrabBagInfo::Stock() const { return Bag() ? Bag()->Stock : 0; }
int GrabBagInfo::maxCount() const { return data() ? data()->Stock : 0; }
int GrabBagInfo::availableCount() const { return mAvailableGrabBag ? mAvailableGrabBag->Stock : 0; }
int GrabBagInfo::unclaimedCount() const { return mUnclaimedGrabBag ? mUnclaimedGrabBag->Stock : 0; }
int GrabBagInfo::timeLeft() const { return mAvailableGrabBag ? mAvailableGrabBag->TimeLeft() : 0; }

void GrabBagInfo::SetStock(int stock)
{
    if (Bag()) Bag()->SetStock(stock);
}

void GrabBagInfo::SetTimeLeft(int64_t endTime)
{
    for (const Ptr<GrabBag>& bag : {mAvailableGrabBag, mUnclaimedGrabBag})
        if (bag && bag->Data) bag->Data->EndTime = TFUtils::EpochToDateTime(endTime);
}

void GrabBagInfo::Refresh()
{
    if (const Ptr<GrabBagData> row = data()) mAvailableGrabBag = GrabBagManager::Instance()->purchaseableGrabBags.Get(row->ID);
}
