#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

class InventoryItem;
class RewardEntry;
class SBGMainController;

// A row in the list of what a social box holds.
class SBGHomeData : public Shared {};

// The first one: the top area.
class SBGMainTopAreaData : public SBGHomeData {
public:
    explicit SBGMainTopAreaData(const Ref<SBGMainController>& screen) : sbgMain(screen) {}

    Ref<SBGMainController> sbgMain;
};

// A prize, whatever tile shows it at the moment.
class SBGTierRewardData : public Shared {
public:
    SBGTierRewardData(const Ref<SBGMainController>& screen, int itemIndex) : sbgMain(screen), itemIndex(itemIndex) {}

    int RemainingCount() const;
    int OriginalCount() const; // in a full box
    int LevelUnlock() const;
    bool IsLocked() const; // by the level of the box, or by a boost
    bool IsOutOfStock() const { return RemainingCount() < 1; }

    Ref<SBGMainController> sbgMain;
    Ptr<InventoryItem> item;
    Ptr<RewardEntry> rewardEntry;
    int itemIndex = 0;
    bool isUnlockEffectShown = false; // or need not be
    bool isTheFirstPopulate = true;   // no tile has shown it yet
    bool isShowingEffect = false;     // it was unlocked while the player looked on
};

// The bar above the prizes of a tier.
class SBGTierData : public SBGHomeData {
public:
    int RemainingCountOnGrid() const;
    int RemainingUnlockedCountOnGrid() const;
    int OriginalCountOnGrid() const;

    int tierIndex = 0;   // from 1
    int groupIndex = -1; // among the bars that are shown
    std::string sectionTitle;
    Ref<SBGMainController> sbgMain;
    List<Ptr<SBGTierRewardData>> _cachedRewardTiles;
};

// Up to four prizes side by side.
class SBGTierItemsBlockData : public SBGHomeData {
public:
    static constexpr int kPlaces = 4;

    int tierIndex = 0;
    int groupIndex = -1; // 0: the first row of its tier
    bool isLastGroupReward = false;
    List<int> rewards; // item indexes
    List<Ptr<SBGTierRewardData>> rewardsData;
    Ref<SBGMainController> sbgMain;
};
