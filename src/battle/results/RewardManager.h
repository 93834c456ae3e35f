#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class RewardEntry;

// What the battle that was just played has brought. The server's reply fills it, the result screens read it.
class RewardManager {
public:
    struct QuestRewards {
        int XP = 0;
        int Stars = 0;
        Ptr<RewardEntry> GuaranteedRewardEntry;
        int CurrencyLooted = 0;
        List<Ptr<RewardEntry>> ItemLooted; // one for each box
        List<Ptr<RewardEntry>> OneTimeRewardR46;
        Ptr<RewardEntry> BattleCurrencyRewardR46, BattleCurrencyRewardByEnforcer; // for the score, and what enforcers add to it
    };
    static QuestRewards mQuestRewards;

    static int GetLootCount(); // boxes
    static int GetDestroyedLootGemCount();
    static List<int> GetListOfRequiredGemCount(); // for the first, second and third box
};
