#pragma once
#include "data/DataManager.h"

struct FactionQoLMilestoneFlatBufferDataRaw;
struct PersonalQoLMilestoneFlatBufferDataRaw;

// What battles against the boss bring in the course of an event: the player's own milestones, which add stars to the faction ...
class PersonalQoLMilestoneData {
public:
    std::string ID;
    List<int> Conditions, MilestonePoint; // battles for each milestone, and its stars
    void Populate(const PersonalQoLMilestoneFlatBufferDataRaw& raw);
};
class PersonalQoLMilestoneDataManager : public DataManager<PersonalQoLMilestoneData> {
    BINARY_TABLE_MANAGER(PersonalQoLMilestoneDataManager)
};

// ... and those of the faction, for the tiers from MinTier to MaxTier.
class FactionQoLMilestoneData {
public:
    std::string ID;
    int MinTier = 0, MaxTier = 0;
    List<int> MilestonePoint;           // stars for each milestone
    List<std::string> MilestoneRewards; // "benefit;item:amount"
    void Populate(const FactionQoLMilestoneFlatBufferDataRaw& raw);
};
class FactionQoLMilestoneDataManager : public DataManager<FactionQoLMilestoneData> {
    BINARY_TABLE_MANAGER(FactionQoLMilestoneDataManager)
};
