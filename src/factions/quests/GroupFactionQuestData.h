#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"

ENUM(GroupFactionQuestType, CollectSoloQuestStar = 0, SpendFactionCurrency, ExpeditionComplete, HealMembers, WinShowdowns, LevelUpSS,
    UpgradeMoveSS, ParticipateTicketedEvent)

// A task that a faction does together. Its id names what is to be done. Lists have an entry for each tier of factions.
class GroupFactionQuestData {
public:
    std::string ID, Icon;
    GroupFactionQuestType Type = GroupFactionQuestType::CollectSoloQuestStar;
    List<int> WeightByTiers, TargetValuesByTiers, GroupPointsByTiers;
    void Populate(const Record& record);
    std::string Desc() const; // in the player's language

private:
    std::string desc;
};
class GroupFactionQuestDataManager : public DataManager<GroupFactionQuestData> {
    TABLE_MANAGER(GroupFactionQuestDataManager)
};

struct GroupFactionQuestRewardEntry {
    std::string ItemID;
    int Quantity = 0;
};

// What the points of all such tasks bring.
class GroupFactionQuestMilestoneData {
public:
    std::string ID;
    List<int> GroupPointsRequireByTiers;
    List<List<GroupFactionQuestRewardEntry>> RewardEntriesByTiers;
    void Populate(const Record& record);
};
class GroupFactionQuestMilestoneDataManager : public DataManager<GroupFactionQuestMilestoneData> {
    TABLE_MANAGER(GroupFactionQuestMilestoneDataManager)
};
