#pragma once
#include "data/DataManager.h"

enum class GemType : int;

// A scripted battle of a new player's guided way.
class NewbieModularFTUEBattleData {
public:
    std::string ID;
    std::string SSID;        // the player's superstar, by its long or its short id
    std::string QuestID;     // it brings the opponents and the rewards
    List<GemType> SpawnGems; // in the order in which they fall
    void Populate(const Record& record);
};

class NewbieModularFTUEBattleDataManager : public DataManager<NewbieModularFTUEBattleData> {
    TABLE_MANAGER(NewbieModularFTUEBattleDataManager)
};
