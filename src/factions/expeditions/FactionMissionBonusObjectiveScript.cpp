#include "factions/expeditions/FactionMissionBonusObjectiveScript.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/BonusObjectiveIconScript.h"
#include "factions/expeditions/BonusObjectiveTiers.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionManager.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FactionMissionBonusObjectiveScript)
{
    FIELDS(currentTitleText, currentRewardText, currentRewardImage, nextRewardText, nextRewardImage, nextRequireText, requirementIcon)
    FIELDS(currentTierObj, nextTierObj, maxedoutObj, missionUnavailable, unlockAtTier, unlockAtTierText, toolTipPos)
    OPTIONAL_FIELDS(boType, nextRequireTitleText, TierUpMoveInTween, TierUpMoveOutTween, TierUpLightEffectTween, MaxOutMoveInTween,
        MaxOutLightEffectTween, currentMoveTween, requireChangeTween)
    BUTTONS(ShowBonusObjectiveToolTip, ShowFactionBonusObjectiveInfo)
}

void FactionMissionBonusObjectiveScript::Init(
    int objective, const List<std::string>& superstars, const Ptr<FactionMissionResponseData>& mission)
{
    boId = objective;
    boData = FactionBonusObjectivePoolDataManager::Instance().GetData(std::to_string(objective));
    missionRespondData = mission;
    currentTier = -1;
    if (boData)
        Write(boType,
            ZQXLocalization::Get(boData->RewardType ? "!!PROFFICE_MISSION_MERCH_STOCK_BO_TITLE" : "!!PROFFICE_MISSION_CURRENCY_BO_TITLE"));
    OnChangeListSS(superstars, /*isFirstFill=*/true);
}

void FactionMissionBonusObjectiveScript::OnChangeListSS(const List<std::string>& superstars, bool isFirstFill)
{
    listSS = superstars;
    boReturnInfo =
        boData && missionRespondData ? FactionMissionBonusObjectiveManager::Instance()->GetBonusObjectTier(boId, superstars) : nullptr;
    if (!boReturnInfo) return;
    const int count = boReturnInfo->tiersRequirement.Count(), tier = boReturnInfo->GetTierWithContext(*missionRespondData);
    if (tier != currentTier) {
        m_steps.Stop();
        DropOldPanel();
        if (isFirstFill || tier < currentTier) SetCurrentUI(tier);
        else m_steps = StartRoutine(DoShowMultipleTierUpAnim(currentTier, tier, tier == count));
        currentTier = tier;
        ShowNext();
    }
    if (currentTier >= count) return;
    const BonusObjectiveTierRequirement& next = *boReturnInfo->tiersRequirement[size_t(currentTier)];
    const std::string progress = next.meetRequire ? next.meetRequire->GetInventoryRequireText() : "";
    if (nextRequireText->GetText() != progress) PlayTween(requireChangeTween);
    nextRequireText->SetText(progress);
}

void FactionMissionBonusObjectiveScript::ShowNext()
{
    const bool isTop = currentTier >= boData->TierData.Count(), isAway = missionRespondData->State == FactionMissionState::Journey;
    const bool isLocked = !isTop && !isAway && boData->TierData[size_t(currentTier)].IsLock();
    Switch(maxedoutObj, isTop);
    Switch(nextTierObj, !isTop);
    Switch(missionUnavailable, !isTop && isAway);
    Switch(unlockAtTier, isLocked);
    if (isTop) return;
    const BonusObjectiveTierData& next = boData->TierData[size_t(currentTier)];
    // The first step is always open: without any level it's the second that the player waits for.
    if (isLocked) Write(unlockAtTierText, boData->TierData[size_t(std::clamp(currentTier, 1, boData->TierData.Count() - 1))].UnlockText());
    Write(nextRequireTitleText, ZQXLocalization::Fill("!!PROFFICE_MISSION_BO_CURRENT_REWARD_TITLE", currentTier + 1));
    nextRewardImage->SetSprite(FactionManager::GetBonusObjectiveRewardSprite(boData->RewardType, currentTier + 1));
    nextRewardText->SetText("x" + next.RewardValue);
    boReturnInfo->tiersRequirement[size_t(currentTier)]->SetTexture(*requirementIcon);
}

void FactionMissionBonusObjectiveScript::SetCurrentUI(int tier)
{
    Switch(currentTierObj, tier >= 1);
    if (tier < 1 || tier > boData->TierData.Count()) return;
    currentTitleText->SetText(ZQXLocalization::Fill("!!PROFFICE_MISSION_BO_CURRENT_REWARD_TITLE", tier));
    currentRewardText->SetText("x" + boData->TierData[size_t(tier - 1)].RewardValue);
    currentRewardImage->SetSprite(FactionManager::GetBonusObjectiveRewardSprite(boData->RewardType, tier));
}

// ---- One step after the other

Routine FactionMissionBonusObjectiveScript::DoShowMultipleTierUpAnim(int from, int to, bool isTop)
{
    constexpr float moveinTime = 1.1f, delayTime = 0.2f;
    const Ref<UITweenController> moveIn = isTop ? MaxOutMoveInTween : TierUpMoveInTween;
    PlayTween(moveIn);
    if (moveIn) co_await Seconds(moveinTime);
    for (int tier = from + 1; tier <= to; ++tier) {
        DoTierMove();
        SetCurrentUI(tier);
        co_await Seconds(delayTime);
    }
    if (isTop) co_return PlayTween(MaxOutLightEffectTween);
    PlayTween(TierUpMoveOutTween, Bind(this, [](FactionMissionBonusObjectiveScript& self) { PlayTween(self.TierUpLightEffectTween); }));
}

// A copy of the panel carries the old reward away, while the panel itself shows the new one.
void FactionMissionBonusObjectiveScript::DoTierMove()
{
    if (!currentMoveTween || !currentTierObj->IsActive()) return;
    DropOldPanel();
    m_oldPanel = Instantiate(currentTierObj, currentTierObj->GetParent());
    m_oldPanel->SetAsFirstSibling();
    PlayTween(currentMoveTween, Bind(this, &FactionMissionBonusObjectiveScript::DropOldPanel));
}
void FactionMissionBonusObjectiveScript::DropOldPanel()
{
    if (m_oldPanel) DestroySoon(std::exchange(m_oldPanel, nullptr));
}

void FactionMissionBonusObjectiveScript::OnDisabled()
{
    m_steps.Stop();
    DropOldPanel();
    if (boReturnInfo && currentTier >= 0) SetCurrentUI(currentTier);
}

// ---- More about it

void FactionMissionBonusObjectiveScript::ShowBonusObjectiveToolTip()
{
    if (!boReturnInfo || currentTier >= boReturnInfo->tiersRequirement.Count()) return;
    UIToolTipController::Instance()->Show(
        toolTipPos, {.fixedWidth = 420}, boReturnInfo->tiersRequirement[size_t(currentTier)]->GetDescription());
}
void FactionMissionBonusObjectiveScript::ShowFactionBonusObjectiveInfo()
{
    if (!missionRespondData || !UIManager::Instance()->IsIdle()) return;
    UIManager::Instance()->QueuePush("frontEnd_faction_mission_bonus_objective_rewards_popup",
        New<ScreenInfo>(ScreenInfo{
            {"MissionResponseData", missionRespondData}, {"ListSS", listSS}, {"TabId", boData && boData->RewardType > 0 ? 1 : 0}}));
}
