#pragma once
#include "engine/scene/Component.h"

// Counts the loot gems of a battle towards its three boxes.
class LootGemCounter_R50 : public Component {
    COMPONENT(LootGemCounter_R50, Component)
public:
    static int GetEarnedLootCount() { return GetEarnedLootCountForTeam(0); }
    static int GetEarnedLootCountForTeam(int team); // 0 without a battle
    static int GetEarnedLootCountForNumDestroyedLootGems(int gems);
};
