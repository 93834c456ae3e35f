#include "gacha/loot/GachaRewardTileData.h"

#include "gacha/loot/GachaLootTableController_r7.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/ShardData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

std::string GachaRewardTileData::GetPrefabName() const
{
    switch (layout) {
    case GachaRewardLayout::Cell: return "frontEnd_gacha_reward_cell";
    case GachaRewardLayout::Header: return "frontEnd_gacha_reward_header";
    default: return "frontEnd_gacha_reward_tile";
    }
}

void GachaRewardTileData::Widen(int value)
{
    min = std::min(min, value);
    max = std::max(max, value);
}

int GachaRewardTileData::TierAndRarityToInt(const WrestlerData& superstar) { return superstar.TierRarityToInt(); }

static bool IsSame(GachaRewardType type, const InventoryItem& a, const InventoryItem& b)
{
    const Ptr<WrestlerData> first = a.GetRecruit(), second = b.GetRecruit();
    switch (type) {
    case GachaRewardType::Wrestler: return first && second && first->GroupID() == second->GroupID();
    case GachaRewardType::Shard: return a.Shard && b.Shard && a.Shard->ID == b.Shard->ID;
    case GachaRewardType::Skin: return a.Skin && b.Skin && a.Skin->SkinID() == b.Skin->SkinID();
    case GachaRewardType::Evo: return a.Token && b.Token && a.Token->TokenColor == b.Token->TokenColor;
    case GachaRewardType::TP: return a.Poster && b.Poster && a.Poster->AbilityColor() == b.Poster->AbilityColor();
    case GachaRewardType::GrabBag: return a.Currency && b.Currency && a.Currency->IconTexture == b.Currency->IconTexture;
    default: return true;
    }
}

Ptr<GachaRewardTileData> GachaRewardTileData::FindSame(
    const List<Ptr<GachaRewardTileData>>& rows, GachaRewardType type, const InventoryItem& item)
{
    const Ptr<GachaRewardTileData> same = rows.Find([&](const Ptr<GachaRewardTileData>& row) {
        return row->type == type && (row->itemRewarded ? IsSame(type, *row->itemRewarded, item) : IsSame(type, InventoryItem(), item));
    });
    if (same && type == GachaRewardType::GrabBag) ++same->max;
    return same;
}

template <class T>
static int Compare(const T& a, const T& b)
{
    return a < b ? -1 : b < a ? 1 : 0;
}

int GachaRewardTileData::CompareTo(const Ptr<GachaRewardTileData>& other) const
{
    if (!other) return 1;
    if (type != other->type) return Compare(type, other->type);
    const Ptr<InventoryItem>&a = itemRewarded, &b = other->itemRewarded;
    if (!a || !b) return 0;
    if (type == GachaRewardType::TP && a->Poster && b->Poster) return Compare(a->Poster->AbilityColor(), b->Poster->AbilityColor());
    if (type == GachaRewardType::Evo && a->Token && b->Token) return Compare(a->Token->TokenColor, b->Token->TokenColor);
    const Ptr<WrestlerData> first = a->GetRecruit(), second = b->GetRecruit();
    if (type != GachaRewardType::Wrestler || !first || !second) return 0;

    const int featured = GachaLootTableController_r7::GetFeaturedWrestlerOrder(first->GroupID());
    const int otherFeatured = GachaLootTableController_r7::GetFeaturedWrestlerOrder(second->GroupID());
    if ((featured < 0) != (otherFeatured < 0)) return featured < 0 ? 1 : -1;
    if (featured >= 0) return Compare(featured, otherFeatured);
    return max != other->max ? Compare(other->max, max) : Compare(first->GroupID(), second->GroupID());
}
