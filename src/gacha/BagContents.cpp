#include "gacha/BagContents.h"

#include "battle/rules/Enums.h"
#include "engine/scene/Instantiate.h"
#include "gacha/GrabBagModalTileScript.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

using PoolGroup = GrabBagInfo::PoolGroup;
using Type = GrabBagInfo::PoolItemType;

template <class Key>
static Map<Key, PoolGroup> SplitBy(const PoolGroup& group, Key (*keyOf)(const InventoryItem&))
{
    Map<Key, PoolGroup> parts;
    for (const GrabBagInfo::PoolItemData& item : group.items) parts.Make(keyOf(*item.inventory)).items.Add(item);
    return parts;
}

static GemType ColorOfPoster(const InventoryItem& item) { return item.Poster->AbilityColor(); }
static std::string ColorOfToken(const InventoryItem& item) { return item.Token->TokenColor; }

static void Fill(const Ref<GrabBagModalTileScript>& tile, const PoolGroup& group, const InventoryItem& shown)
{
    // What is left empty here comes from the mystery table: all of a currency, and the words of a poster.
    GrabBagModalTileScript::Look look;
    if (!shown.Currency) look.texturePath = shown.GetItemTexturePath();
    if (!shown.Currency && !shown.Poster) look.title = shown.GetItemName();
    if (!shown.Currency && !shown.Poster && !shown.Skin) look.detail = shown.GetItemDescription();
    if (group.HoldsSuperstars()) look.poster = shown.Poster;
    look.isSmall = group.type() == Type::Token;
    look.resizes = group.type() == Type::Currency;
    tile->PopulateODL(group, look);
    tile->PopulateRuneBeltGen(group.items.front().inventory);
    tile->SetClickable(group.IsItemClickable());
}

void MakeContentTiles(const List<PoolGroup>& pools, const Ref<SceneObject>& tile, const Ref<SceneObject>& parent, const Callback<>& onClick)
{
    const auto make = [&](const PoolGroup& group, const InventoryItem& shown) {
        const Ref<GrabBagModalTileScript> made = Instantiate(tile, parent)->GetComponent<GrabBagModalTileScript>();
        if (!made) return;
        Fill(made, group, shown);
        made->onClick = onClick;
    };
    const auto makeOfFirst = [&](const PoolGroup& group) { make(group, *group.items.front().inventory); };
    List<std::string> superstarsShown;
    for (const PoolGroup& group : pools) {
        if (group.HoldsSuperstars()) {
            for (const GrabBagInfo::PoolItemData& item : group.items) {
                const Ptr<WrestlerData> superstar = item.inventory->GetRecruit();
                if (!superstar || superstarsShown.Contains(superstar->GroupID())) continue;
                superstarsShown.emplace_back(superstar->GroupID());
                make(group, *item.inventory);
            }
        } else if (group.type() == Type::PosterTP) {
            for (const auto& [color, posters] : SplitBy(group, ColorOfPoster))
                if (color != GemType::Loot) makeOfFirst(posters);
        } else if (group.type() == Type::Token) {
            for (const auto& [color, tokens] : SplitBy(group, ColorOfToken)) makeOfFirst(tokens);
        } else if (group.items.front().inventory->IsBeltRuneGenerator()) {
            for (const GrabBagInfo::PoolItemData& item : group.items) make({{item}}, *item.inventory);
        } else {
            makeOfFirst(group);
        }
    }
}
