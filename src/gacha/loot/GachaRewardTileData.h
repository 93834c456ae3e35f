#pragma once
#include "engine/core/Enum.h"
#include "gacha/GachaRewardPoster.h"
#include "ui/lists/MultiViewScrollerController.h"

#include <array>

class InventoryItem;
class RBEEventData;
class RewardEntry;
class WrestlerData;

// The kind of a reward in the lists of what an event holds.
ENUM(GachaRewardType, Wrestler = 0, Shard, Skin, Evo, TP, GrabBag, HealthPack, HardCurrency, SoftCurrency)
ENUM(GachaRewardLayout, Tile = 0, Cell, Header)            // one reward; a row of them; a heading
ENUM(GachaCellIndexInGroup, None = 0, Top, Middle, Bottom) // where a row stands below its heading

// A row of the loot table.
class GachaRewardTileData : public MultiViewScrollerData {
public:
    using DisplayTier = GachaRewardPoster::DisplayTier;
    using Contests = List<Ptr<RBEEventData>>;

    std::string GetPrefabName() const override;
    void AddCSSRBEEventsToList(const Contests& contests) { CSSRBEEventsList.Add(contests); }
    void Widen(int value); // the range
    // The first row of the type that stands for the same thing: the same superstar, colour or item. Bags count up.
    static Ptr<GachaRewardTileData> FindSame(const List<Ptr<GachaRewardTileData>>& rows, GachaRewardType type, const InventoryItem& item);
    // The kind that comes first; then colours, featured superstars, and the best ones. 1: the other comes first.
    int CompareTo(const Ptr<GachaRewardTileData>& other) const;

    // The stars and the tier of a superstar as one number: more stars always count for more.
    static int TierAndRarityToInt(const WrestlerData& superstar);

    GachaRewardType type = GachaRewardType::Wrestler;
    Ptr<InventoryItem> itemRewarded; // none in rows of two
    int min = 0, max = 0;
    DisplayTier Tier = DisplayTier::RARITY1;
    GachaRewardLayout layout = GachaRewardLayout::Tile;
    List<Ptr<InventoryItem>> lstItemReward; // of a row, one or two; the next lists go with it
    List<Contests> CSSRBEEventsList;        // filled when the row is first shown
    std::array<int, 2> amount{};            // for superstars TierAndRarityToInt
    List<Ptr<RewardEntry>> lstRewardEntry;
    List<Ptr<GachaRewardTileData>> lstGachaRewardTile; // of shards, each with its range
    bool isChasePrize = false;
    GachaCellIndexInGroup idxInGroup = GachaCellIndexInGroup::None;
    std::string title; // of a heading
};
