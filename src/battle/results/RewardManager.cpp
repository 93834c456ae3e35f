/*
 * Holds the last battle's rewards in one static record, emptied on reload, and answers questions
 * about loot from the gem counter, the running game and the parameters.
 */
#include "battle/results/RewardManager.h"
#include "battle/board/LootGemCounter_R50.h"
#include "battle/session/LKGame_R50.h"
#include "data/MiscParams.h"
#include "engine/core/Reset.h"

RewardManager::QuestRewards RewardManager::mQuestRewards;
static const OnReload s_reset([] { RewardManager::mQuestRewards = {}; });

int RewardManager::GetLootCount() { return LootGemCounter_R50::GetEarnedLootCount(); }

int RewardManager::GetDestroyedLootGemCount()
{
    // Counts the first team alone, and gives 0 without a game or teams.
    return LKGame_R50::HasInstance() && !LKGame_R50::Instance()->Teams.empty() ? LKGame_R50::Instance()->Teams[0].destroyedLootGemCount : 0;
}

List<int> RewardManager::GetListOfRequiredGemCount()
{
    const MiscParams& params = MiscParams::Instance();
    return {params.OneLootDropReq, params.TwoLootDropReq, params.ThreeLootDropReq};
}
