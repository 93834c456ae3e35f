#pragma once
#include "core/Singleton.h"

// Counts the loot gems of a battle towards its three boxes.
class LootGemCounter_R50 : public Singleton<LootGemCounter_R50> {
    COMPONENT(LootGemCounter_R50, Singleton<LootGemCounter_R50>)
public:
    static int GetEarnedLootCount() { return GetEarnedLootCountForTeam(0); }
    static int GetEarnedLootCountForTeam(int team); // 0 without a battle
    static int GetEarnedLootCountForNumDestroyedLootGems(int gems);

    void OnLootGemCountUpdate(int count); // of the user's team
    void ShowFixLabel();                  // lays its text out once more
};
