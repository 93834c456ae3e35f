#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class QuestLoadoutData;
class Value;

ENUM(MatchType, Normal = 0, Survival, IronMan, LastManStanding, ScoringMatch)

// A quest in one of the server's books. Its name, rules and loot are in the QuestData row with the same id.
class Quest_R46 {
public:
    void ParseData(const Value& record);
    Ptr<QuestLoadoutData> GetLoadout() const; // the first foe
    List<Ptr<QuestLoadoutData>> GetAllLoadouts() const;
    bool CheckHasBoss();

    std::string QuestID;
    int MaxScore = 0;
    int MaxRewardWin = 0;  // of the book's currency, at that score
    List<std::string> OTR; // rewards that come once: "HardCurrency:10"
    List<std::string> Loadout;
    int Persistency = 0; // 1: its foes keep their wounds
    int ScoringTurn = -1;
    List<int> MatchType; // numbers of the enumeration above
    bool HasBoss = false;
    int diff = 0;
};
