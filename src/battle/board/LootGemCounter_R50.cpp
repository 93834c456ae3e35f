#include "battle/board/LootGemCounter_R50.h"
#include "battle/rules/RewardManager.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(LootGemCounter_R50) {}

void LootGemCounter_R50::OnLootGemCountUpdate(int count) { NOT_BUILT(); }
void LootGemCounter_R50::ShowFixLabel() { NOT_BUILT(); }

static bool HasTeam(int team) { return LKGame_R50::HasInstance() && team >= 0 && team < LKGame_R50::Instance()->Teams.Count(); }

int LootGemCounter_R50::GetEarnedLootCountForTeam(int team)
{
    return HasTeam(team) ? GetEarnedLootCountForNumDestroyedLootGems(LKGame_R50::Instance()->Teams[size_t(team)].lootGemCount) : 0;
}

int LootGemCounter_R50::GetEarnedLootCountForNumDestroyedLootGems(int gems)
{
    if (!HasTeam(0)) return 0;
    return int(std::ranges::count_if(RewardManager::GetListOfRequiredGemCount(), [&](int needed) { return needed > 0 && needed <= gems; }));
}
