#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class GrabBag;
class GrabBagData;
class GrabBagMysteryData;
class GrabBagPoolData;
class InventoryItem;
enum class WrestlerTier : int;

// A bag as screens show it: as it is on offer, or as a reward that waits. It keeps nothing else, so its answers are always fresh.
class GrabBagInfo {
public:
    // The names are the ids of the mystery table, too.
    ENUM_IN_CLASS(PoolItemType, Invalid = -1, PosterWrestler, PosterWrestlerAcrobat, PosterWrestlerPowerhouse, PosterWrestlerShowboat,
        PosterWrestlerStriker, PosterWrestlerTechnician, PosterWrestlerTrickster, PosterTP, Token, Currency, CurrencySoft, CurrencyHard,
        Skin, Shard, BeltGen, BuffRuneGen, SkillRuneGen)

    // One possible reward.
    struct PoolItemData {
        PoolItemData(Ptr<GrabBagPoolData> row, int weight);
        std::string tierString() const;

        PoolItemType type = PoolItemType::Invalid;
        Ptr<InventoryItem> inventory;
        Ptr<GrabBagPoolData> grabBagPool;
        int val = 0; // the amount; of a poster its training points, or the stars of its superstar
        int TokenRarity = 0;
        WrestlerTier tier{};
        std::string tokenTier;
        int weight = 0;
    };

    // Possible rewards that share a tile.
    struct PoolGroup {
        PoolItemType type() const { return items.empty() ? PoolItemType::Invalid : items.front().type; }
        bool HoldsSuperstars() const { return type() >= PoolItemType::PosterWrestler && type() < PoolItemType::PosterTP; }
        Ptr<GrabBagMysteryData> MysteryData() const;
        bool IsItemClickable() const;
        void SortItemsByWorth();

        List<PoolItemData> items;
    };

    static constexpr int kAllPools = -1;

    static Ptr<GrabBagInfo> OfAvailable(Ptr<GrabBag> bag);
    static Ptr<GrabBagInfo> OfUnclaimed(Ptr<GrabBag> bag);
    void SetAvailableGrabBag(Ptr<GrabBag> bag) { mAvailableGrabBag = std::move(bag); }
    void SetUnclaimedGrabBag(Ptr<GrabBag> bag) { mUnclaimedGrabBag = std::move(bag); }

    // Of the available bag, else of the unclaimed one.
    Ptr<GrabBagData> data() const;
    bool useToken() const;
    int Stock() const;
    int maxCount() const; // as the table has it
    void SetStock(int stock);

    int availableCount() const;
    int unclaimedCount() const;
    int timeLeft() const;                                             // seconds, of the available bag alone
    void SetTimeLeft(int64_t endTime);                                // Unix seconds; it goes into the row, for everybody
    void Refresh();                                                   // finds the available bag anew among those on offer
    List<PoolGroup> GeneratePool(int limitedPools = kAllPools) const; // of the first so many pools

    Ptr<GrabBag> mAvailableGrabBag, mUnclaimedGrabBag;

private:
    const Ptr<GrabBag>& Bag() const { return mAvailableGrabBag ? mAvailableGrabBag : mUnclaimedGrabBag; }
};
