#include "events/contests/superstars/UICSSBonusIconFCPrizeWall_R44.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/QuestData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/DateTime.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "events/contests/superstars/UICSSTooltip_R44.h"
#include "events/SeasonEvents.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"
#include "ui/text/Grouped.h"

DESCRIBE(UICSSBonusIconFCPrizeWall_R44)
{
    FIELDS(mHolder, mMoreRewardLbl)
    OPTIONAL_FIELDS(mCSSPointBonus, mMarkClaimed, mRewardAmountLbl, mTimer, mHighestScheduleDescLbl)
    BUTTONS(OnClickMoreRewardButton)
}

void UICSSBonusIconFCPrizeWall_R44::Populate(const Ptr<QuestData>& match)
{
    m_match = match;
    const Ptr<CSSTourDataBase_R48> tour = match ? match->GetCSSTourData() : nullptr;
    const Ptr<CSSTourDataSchedule_R44> window = tour && tour->IsActive() ? tour->GetCurrentSchedule() : nullptr;
    const bool pays = window && window->IsGiveReward();
    Switch(mHolder, pays);
    Switch(mHighestScheduleDescLbl, false);
    if (!pays) return;
    const CSSTourDataBonus_R44& bonus = window->Largest();
    const RewardEntry reward(bonus.id, bonus.quantity);
    Write(mRewardAmountLbl, "x" + Grouped(bonus.quantity));
    if (mCSSPointBonus && reward.ItemRewarded)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(reward.ItemRewarded->GetItemTexturePath(), mCSSPointBonus);
    const bool isDone = tour->IsCompletedForCurrentSchedule(window);
    Switch(mMarkClaimed, isDone);
    const int more = window->BonusesCount() - 1;
    Switch(mMoreRewardLbl, !isDone && more > 0);
    Write(mMoreRewardLbl, "+" + Grouped(more));
    const Ptr<CSSTourDataSchedule_R44> best = isDone ? nullptr : tour->GetScheduleHasHighestRBECurrencyBonus();
    const auto state = best ? best->GetCurrentActiveState() : CSSTourDataSchedule_R44::ActiveState::None;
    const bool isOn = state == CSSTourDataSchedule_R44::ActiveState::Active,
               isToCome = state == CSSTourDataSchedule_R44::ActiveState::Before;
    Switch(mTimer, isOn);
    if (isOn && mTimer) mTimer->SetEndTime(DateTime::FromUnix(tour->GetEndOf(*best)));
    Switch(mHighestScheduleDescLbl, isToCome);
    if (isToCome) Write(mHighestScheduleDescLbl, ZQXLocalization::Fill("!!R48_TOOLTIP_MULTIPLE_SCHEDULE", tour->EndTextOf(*best)));
}

// The contests may arrive when the prizes are on show already.
void UICSSBonusIconFCPrizeWall_R44::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onRefreshRBEProgress, &UICSSBonusIconFCPrizeWall_R44::Refresh);
    if (mTimer) Follow(this, mTimer->timed, &UICSSBonusIconFCPrizeWall_R44::Refresh);
}

void UICSSBonusIconFCPrizeWall_R44::OnClickMoreRewardButton()
{
    if (m_match) UICSSTooltip_R44::CreateInstance()->SetData(*m_match).Build(UICSSIconLocation::BlitzPrizeWall, mHolder);
}
