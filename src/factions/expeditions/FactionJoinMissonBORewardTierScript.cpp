#include "factions/expeditions/FactionJoinMissonBORewardTierScript.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/BonusObjectiveTiers.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionManager.h"
#include "ui/stack/UIManager.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionJoinMissonBORewardTierScript)
{
    FIELDS(rewardTitle, rewardvalue, currentRewardIcon)
    BUTTONS(ShowFactionBonusObjectiveInfo)
}

void FactionJoinMissonBORewardTierScript::Init(
    const Ptr<FactionBonusObjectivePoolData>& row, const Ptr<FactionMissionResponseData>& mission)
{
    GetObject().SetActive(row && !row->TierData.empty());
    if (!row || row->TierData.empty()) return;
    data = row;
    missionRespondData = mission;
    const Ptr<BonusObjectiveTierReturnInfo> reached =
        FactionMissionBonusObjectiveManager::Instance()->GetBonusObjectTier(TFUtils::GetIntValue(row->ID), mission->ListSS);
    const int tier = reached ? reached->GetTierWithContext(*mission) : 0;
    const List<BonusObjectiveTierData>& tiers = row->TierData;
    currentRewardIcon->SetSprite(FactionManager::GetBonusObjectiveRewardSprite(row->RewardType, tier));
    rewardTitle->SetText(
        ZQXLocalization::Fill("!!PROFFICE_MISSION_BO_CURRENT_REWARD_TITLE", tier >= 1 ? Grouped(tier) : "1-" + Grouped(tiers.size())));
    const std::string &least = tiers.front().RewardValue, &most = tiers.back().RewardValue;
    rewardvalue->SetText(tier >= 1 ? "x" + tiers[size_t(tier - 1)].RewardValue : least == most ? "x" + most : least + " - " + most);
}

void FactionJoinMissonBORewardTierScript::ShowFactionBonusObjectiveInfo()
{
    if (!data || !UIManager::Instance()->IsIdle()) return;
    UIManager::Instance()->QueuePush("frontEnd_faction_mission_bonus_objective_rewards_popup",
        New<ScreenInfo>(ScreenInfo{{"MissionResponseData", missionRespondData}, {"TabId", data->RewardType > 0 ? 1 : 0}}));
}
