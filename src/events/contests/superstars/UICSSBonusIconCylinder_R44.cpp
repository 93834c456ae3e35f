#include "events/contests/superstars/UICSSBonusIconCylinder_R44.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/QuestData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "events/contests/superstars/UICSSTooltip_R44.h"
#include "events/SeasonEvents.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"

DESCRIBE(UICSSBonusIconCylinder_R44)
{
    FIELDS(mCSSBonusLbl)
    OPTIONAL_FIELDS(canvasGroupRoot, mCSSPointBonus, mCSSIconEearned, mCSSBoostedIconParent, mCSSTimer)
    BUTTONS(OnClick)
}

// A link may open the panel before the contests are known.
void UICSSBonusIconCylinder_R44::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onRefreshRBEProgress, &UICSSBonusIconCylinder_R44::Refresh);
    if (mCSSTimer) Follow(this, mCSSTimer->timed, &UICSSBonusIconCylinder_R44::Refresh);
}

void UICSSBonusIconCylinder_R44::UpdateCSSBonusIcon(const Ptr<QuestData>& quest)
{
    m_quest = quest;
    const Ptr<CSSTourDataBase_R48> tour = quest ? quest->GetCSSTourData() : nullptr;
    const bool isActive = tour && tour->IsActive();
    const int claimedAt = isActive ? tour->GetClaimedTimestamp(*quest) : -1;
    const Ptr<CSSTourDataSchedule_R44> window = isActive ? tour->GetSchedule(claimedAt) : nullptr;
    const bool pays = window && window->IsGiveReward();
    if (canvasGroupRoot) canvasGroupRoot->SetCatchesTouches(pays); // with nothing to see there is nothing to press
    Switch(mCSSBonusLbl, pays);
    Switch(mCSSPointBonus, pays);
    Switch(mCSSIconEearned, pays && claimedAt != -1);
    Switch(mCSSBoostedIconParent, pays);
    if (canvasGroupRoot) canvasGroupRoot->SetCatchesTouches(pays);
    const Ptr<CSSTourDataSchedule_R44> best = pays && claimedAt == -1 ? tour->GetScheduleHasHighestRBECurrencyBonus() : nullptr;
    const bool isOn = best && best->GetCurrentActiveState() == CSSTourDataSchedule_R44::ActiveState::Active;
    Switch(mCSSTimer, isOn);
    if (isOn && mCSSTimer) mCSSTimer->SetEndTime(DateTime::FromUnix(tour->GetEndOf(*best)));
    if (!pays) return;

    const RewardEntry reward(window->Largest().id, window->Largest().quantity);
    Write(mCSSBonusLbl, Format("{0}  +{1}", ZQXLocalization::Get("!!R44_POSTMATCH_BOOSTEDBONUS_TITLE"), reward.Amount));
    if (mCSSPointBonus && reward.ItemRewarded)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(reward.ItemRewarded->GetItemTexturePath(), mCSSPointBonus);
    const bool isOpen = tour->IsRBEMeetRequirement() && !tour->GetCSSListActive(window).empty();
    if (canvasGroupRoot) canvasGroupRoot->SetAlpha(isOpen ? 1 : 0.4f);
    if (!mCSSBoostedIconParent) return;
    constexpr float kSize = 46;
    if (!mCSSBoostedIcon) mCSSBoostedIcon = UICSSBoostedIcon_R44::CreateInstance(mCSSBoostedIconParent);
    mCSSBoostedIcon->SetData(*quest, /*showRBEIcon*/ false).Build(UICSSIconLocation::Cylinder, kSize);
}

void UICSSBonusIconCylinder_R44::OnClick()
{
    if (m_quest) UICSSTooltip_R44::CreateInstance()->SetData(*m_quest).Build(UICSSIconLocation::Cylinder, &GetObject());
}
