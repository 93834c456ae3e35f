#include "factions/expeditions/FactionBonusObjectiveRewardsController.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/BonusObjectiveIconScript.h"
#include "factions/expeditions/BonusObjectiveTiers.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/expeditions/FactionMissionClaimRewardItem.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "ui/PlaySound.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

using BonusStep = FactionBonusobjectiveRewardTierScript;
using BonusSteps = FactionBonusObjectiveRewardsController;

// ---- A step

DESCRIBE(FactionBonusobjectiveRewardTierScript)
{
    FIELDS(currentTier, MissionActive, tierUnlock, earnedBg, tierUnlockText, tierTile, rewardValueText, requirementText, rewardIcon)
    FIELDS(requirementIcon)
    BUTTONS(OnClick)
}

void BonusStep::Init(const FactionBonusObjectivePoolData& row, const BonusObjectiveTierReturnInfo& reached,
    const FactionMissionResponseData& mission, FactionBonusObjectiveRewardsController& owner)
{
    popup = &owner;
    GetObject().SetActive(true);
    const BonusObjectiveTierData& data = row.TierData[size_t(tier - 1)];
    const BonusObjectiveTierRequirement& requirement = *reached.tiersRequirement[size_t(tier - 1)];
    const int done = reached.GetTierWithContext(mission);
    const bool isAway = mission.State == FactionMissionState::Journey;
    rewardIcon->SetSprite(FactionManager::GetBonusObjectiveRewardSprite(data.RewardType, tier));
    requirement.SetTexture(*requirementIcon);
    tierTile->SetText(ZQXLocalization::Fill("!!PROFFICE_MISSION_BO_CURRENT_REWARD_TITLE", tier));
    rewardValueText->SetText("x" + data.RewardValue);
    requirementText->SetText(requirement.requireTextString());
    tierUnlockText->SetText(data.UnlockText());
    Switch(earnedBg, done >= tier);
    Switch(MissionActive, isAway && done < tier && tier > 1); // those who are away climb no further
    Switch(tierUnlock, !isAway && data.IsLock());
    SetSelectedTier(false);
    if (tier == done + 1 && !data.IsLock() && (!isAway || tier == 1)) owner.Select(this);
}

void BonusStep::SetSelectedTier(bool isSelected) { Switch(currentTier, isSelected); }
void BonusStep::OnClick()
{
    if (MissionActive->IsActive() || tierUnlock->IsActive()) return;
    PlaySound("Sounds/Pick");
    popup->Select(this);
}

// ---- All of them

DESCRIBE(FactionBonusObjectiveRewardsController)
{
    TEMPLATE("Prefabs/frontEnd_faction_mission_bonus_objective_rewards_popup");
    FIELDS(bonusObjectiveDescriptionText, possibleItemsSection, merchStockItems, rewardTierRoots, possibleRewardTileTemplate)
    FIELDS(tierRewardTemplate, scrollRect, tabManager)
    BUTTONS(OnClickClose)
    OPERATIONS(OnTapCurrency, OnTapStock)
}

Routine BonusSteps::PushRoutine(Ptr<ScreenInfo> info)
{
    missionResponeData = info->Get<Ptr<FactionMissionResponseData>>("MissionResponseData");
    const List<std::string> superstars = info->KeyExists("ListSS") ? info->Get<List<std::string>>("ListSS") : missionResponeData->ListSS;
    int steps = 0;
    for (size_t i = 0; i < std::size(objectives) && i < missionResponeData->ListBO.size(); ++i) {
        const int id = missionResponeData->ListBO[i];
        objectives[i].row = FactionBonusObjectivePoolDataManager::Instance().GetData(std::to_string(id));
        objectives[i].reached = FactionMissionBonusObjectiveManager::Instance()->GetBonusObjectTier(id, superstars);
        if (objectives[i].row) steps = std::max(steps, objectives[i].row->TierData.Count());
    }
    SetPossibleItems();
    for (int tier = 1; tier <= steps; ++tier) {
        tierRewards.Add(Instantiate(tierRewardTemplate, rewardTierRoots));
        tierRewards.back()->tier = tier;
    }
    tabManager->SetDefaultOnTab(info->TryGet<int>("TabId"));
    co_await UIScreen::PushRoutine(info);
    InitTiles(info->TryGet<int>("TabId")); // its buttons stand now
}

void BonusSteps::SetPossibleItems()
{
    const Ptr<FactionBonusObjectivePoolData>& stock = objectives[1].row;
    const Ptr<FactionMerchRestockData> restock =
        stock ? FactionMerchRestockDataManager::Instance().GetData(std::to_string(stock->RewardType)) : nullptr;
    if (!restock) return;
    List<std::string> shown;
    for (int id : restock->Items) {
        const Ptr<FactionMerchItemData> item = FactionMerchItemDataManager::Instance().GetItemByID(id);
        if (!item || shown.Contains(item->MerchItemID)) continue;
        shown.Add(item->MerchItemID);
        Instantiate(possibleRewardTileTemplate, merchStockItems)->Populate(item);
    }
}

void BonusSteps::InitTiles(int tab)
{
    m_tab = tab;
    Switch(possibleItemsSection, tab == 1);
    for (const Ref<BonusStep>& tile : tierRewards) tile->GetObject().SetActive(false);
    const Objective& shown = objectives[size_t(tab)];
    if (!shown.row || !shown.reached) return;
    Select(nullptr);
    for (size_t i = 0; i < shown.row->TierData.size(); ++i) tierRewards[i]->Init(*shown.row, *shown.reached, *missionResponeData, *this);
    scrollRect->SetVerticalPosition(1);
}

void BonusSteps::Select(const Ref<BonusStep>& tile)
{
    if (curentTierTile) curentTierTile->SetSelectedTier(false);
    curentTierTile = tile;
    Switch(bonusObjectiveDescriptionText, bool(tile));
    if (!tile) return;
    tile->SetSelectedTier(true);
    const auto& steps = objectives[m_tab].reached->tiersRequirement;
    bonusObjectiveDescriptionText->SetText(steps[size_t(tile->tier - 1)]->GetDescription());
}
