#pragma once
#include "data/DataManager.h"

// A range of faction levels, and what the headquarters offer in it.
class FactionTiersData {
public:
    void Populate(const Record& record);

    std::string ID; // "1", "2", ...
    std::string TierName;
    int LevelUnlock = 0; // its lowest level
    int MissionSlots = 0, SSPerMission = 0;
    int XpMultiplier = 0;
    List<std::string> UpgradeItemType; // what the mission into this tier takes
    List<int> UpgradeItemValue;        // how many of each
    int BOTierLimit = 0;               // the highest tier of bonus objectives
    std::string gate;
};

class FactionTiersDataManager : public DataManager<FactionTiersData> {
    TABLE_MANAGER(FactionTiersDataManager)
public:
    Ptr<FactionTiersData> GetTier(int level);                    // none below the first
    Ptr<FactionTiersData> GetDataByUnlockLevel(int level) const; // the tier that begins there, or none
    bool isFactionAtTierUpLevel(int level) const;

    bool showedTierUpMissionAvailable = false; // the notice comes once in a run of the game
};

ENUM(FactionInventorySourceType, FactionFeudEnd = 0, FactionRBEEnd, LockboxTier)

// Where the items come from with which a faction reaches its next tier.
class FactionInventorySourceData {
public:
    void Populate(const Record& record);

    std::string ID;
    FactionInventorySourceType SourceType = FactionInventorySourceType::FactionFeudEnd;
    int ValueMin = 0, ValueMax = 0; // ranks, or tiers of the lockbox
    List<std::string> RewardIDs;
    List<int> RewardQuantities; // how many of each
    std::string gate;
};

class FactionInventorySourceDataManager : public DataManager<FactionInventorySourceData> {
    TABLE_MANAGER(FactionInventorySourceDataManager)
public:
    List<FactionInventorySourceType> GetSourceTypesForItem(std::string_view itemID); // each once
    List<Ptr<FactionInventorySourceData>> GetSourceDataByTypeForItem(std::string_view itemID, FactionInventorySourceType type);
};
