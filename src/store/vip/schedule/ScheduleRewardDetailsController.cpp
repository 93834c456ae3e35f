#include "store/vip/schedule/ScheduleRewardDetailsController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagModalScript.h"
#include "items/InventoryItem.h"
#include "store/purchase/StoreData.h"
#include "store/StoreEvents.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionScheduledRewardData.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts("frontEnd_subs_schedule_reward_details", {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(UIScheduleRewardTile)
{
    FIELDS(rewardPicture, nameLabel, descriptionLabel, countdownLabel, claimLabel, claimButton, outOfSchedule)
    OPTIONAL_FIELDS(claimSound, claimedMark)
    BUTTONS(ClaimReward)
}
DESCRIBE(UIScheduleRewardGroup)
{
    FIELDS(groupIcon, groupName, tilesRoot, subscribeButton, newMark, tileTemplate)
    BUTTONS(OnClickSubscribe)
}
DESCRIBE(ScheduleRewardDetailsController)
{
    TEMPLATE("Prefabs/frontEnd_subs_schedule_reward_details");
    FIELDS(groupsRoot, groupTemplate)
}

// ---- A bag

void UIScheduleRewardTile::Populate(const Ptr<PlayerSubsData>& record, const Ptr<SubscriptionScheduledRewardData>& reward)
{
    mPlayerSubsData = record;
    mScheduleRWData = reward;
    record->onUpdateSubsScheduleRewardsByScheduleID += Bind(this, &UIScheduleRewardTile::OnUpdatePlayerSubsScheduleRewards);
    const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetGrabBagDataByCurrency(reward->RewardCurrency());
    if (bag) ZQXResourceManager::LoadOnDemandLooseTextureToImage(bag->BagTextureStore, rewardPicture);
    else New<InventoryItem>(reward->ID)->LoadItemTextureToImage(rewardPicture);
    const bool isPayday = bag && bag->ID == "ZRPK_Bag_1";
    Write(nameLabel, ZQXLocalization::Get(isPayday ? "!!R382_VOXB_REWARDS_PAYDAYBAG" : reward->Name));
    Write(descriptionLabel, ZQXLocalization::Get(isPayday ? "!!R382_VOXB_REWARDS_SUBTEXT" : reward->Description));
    ReUpdateUI();
}

void UIScheduleRewardTile::OnDestroyed()
{
    if (mPlayerSubsData)
        mPlayerSubsData->onUpdateSubsScheduleRewardsByScheduleID -= Bind(this, &UIScheduleRewardTile::OnUpdatePlayerSubsScheduleRewards);
}

void UIScheduleRewardTile::OnUpdatePlayerSubsScheduleRewards(PlayerSubsData&, const std::string& scheduleId)
{
    if (scheduleId == mScheduleRWData->ID) ReUpdateUI();
}

// What came while the subscription ran can still be claimed afterwards.
void UIScheduleRewardTile::ReUpdateUI()
{
    const int waiting = mPlayerSubsData->GetUnclaimCount(mScheduleRWData->ID);
    mRemainTime = mPlayerSubsData->IsSubscriber() ? uint32_t(mPlayerSubsData->RemainTime(mScheduleRWData->ID)) : 0;
    const bool isLast = mRemainTime != 0 && mRemainTime == mPlayerSubsData->SubscriptionEndTime;
    Switch(claimButton, waiting > 0);
    Switch(claimedMark, waiting < 1 && mPlayerSubsData->IsSubscriber());
    Write(claimLabel, waiting > 1 ? ZQXLocalization::Fill("!!R32_SUBS_CLAIM", waiting) : ZQXLocalization::Get("!!BUTTON_CLAIM"));
    Switch(outOfSchedule, waiting < 1 && isLast);
    Switch(countdownLabel, waiting < 1 && mRemainTime != 0 && !isLast);
    if (rewardPicture)
        rewardPicture->SetColor(waiting < 1 && mPlayerSubsData->IsSubscriber() ? Color(0.49f, 0.49f, 0.49f) : Color(1, 1, 1));
    UpdateTimer();
}

void UIScheduleRewardTile::UpdateTimer()
{
    if (m_isUpdating) return;
    if (mRemainTime != 0 && TFUtils::EpochTimeUint() >= mRemainTime) { // one more waits, also beside others
        const HoldFlag updating(m_isUpdating);
        return ReUpdateUI();
    }
    if (!countdownLabel || !countdownLabel->GetObject().IsActive()) return;
    Write(countdownLabel, PlayerInfoScript::BuildSeasonDaysString(mRemainTime - TFUtils::EpochTimeUint()));
}

void UIScheduleRewardTile::ClaimReward()
{
    PlaySound(claimSound);
    const int next = mPlayerSubsData->RemainTime(mScheduleRWData->ID);
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().CreateScheduleGrabbagDataByCurrency(
        mScheduleRWData->RewardCurrency(), next > 0 ? std::optional(DateTime::FromUnix(next)) : std::nullopt);
    if (!row) return;
    const Ptr<GrabBagInfo> bag = GrabBagInfo::OfAvailable(New<GrabBag>(row, /*paidWithToken=*/false));
    bag->SetStock(std::max(mPlayerSubsData->GetUnclaimCount(mScheduleRWData->ID), 0));
    UIManager::Instance()->QueuePush("frontEnd_grabBag",
        New<ScreenInfo>(
            ScreenInfo{{GrabBagModalScript::infoGrabBag, bag}, {GrabBagModalScript::infoGrabBagMode, GrabBagMode::SubsScheduleReward},
                {GrabBagModalScript::infoPlayerSubsData, mPlayerSubsData}, {GrabBagModalScript::infoScheduleRewardData, mScheduleRWData}}));
}

// ---- A subscription

void UIScheduleRewardGroup::Populate(const Ptr<PlayerSubsData>& record)
{
    mPlayerSubsData = record;
    const Ptr<SubscriptionGroupData> group = record->SubsGroup();
    Switch(newMark, record->IsNew());
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTexture2nd, groupIcon);
    Write(groupName, ZQXLocalization::Get(group->Name));
    for (const Ptr<SubscriptionScheduledRewardData>& reward : group->ScheduleRewardDatas()) {
        mTilesScript.Add(Instantiate(tileTemplate, tilesRoot));
        mTilesScript.back()->Populate(record, reward);
    }
    ReUpdateUI();
}

void UIScheduleRewardGroup::ReUpdateUI()
{
    Switch(subscribeButton, !mPlayerSubsData->IsSubscriber());
    for (const Ref<UIScheduleRewardTile>& tile : mTilesScript) tile->ReUpdateUI();
}
void UIScheduleRewardGroup::UpdateTimer()
{
    for (const Ref<UIScheduleRewardTile>& tile : mTilesScript) tile->UpdateTimer();
}

void UIScheduleRewardGroup::OnClickSubscribe()
{
    mPlayerSubsData->SetIsNewStatus(false);
    Switch(newMark, false);
    SubscriptionOfferDetailController_r32::Open(mPlayerSubsData->SubscriptionGroupId);
}

// ---- All of them

static auto PlaceOf(const Ptr<PlayerSubsData>& record)
{
    const Ptr<StoreData> cheapest = record->SubsStoreDataWithLowestPrice();
    return std::tuple(!record->IsSubscriber(), record->SubscriptionGroupId == "ZRPK",
        !record->IsSubscriber() && record->GetUnclaimCount() < 1, cheapest ? cheapest->PriceInUSD() : 0);
}

Routine ScheduleRewardDetailsController::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(groupsRoot);
    m_groups.clear();
    List<Ptr<PlayerSubsData>> records = PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup();
    StableSort(records, [](const Ptr<PlayerSubsData>& a, const Ptr<PlayerSubsData>& b) { return PlaceOf(a) < PlaceOf(b); });
    for (const Ptr<PlayerSubsData>& record : records) {
        if (!record->SubsGroup() || record->SubsGroup()->ScheduledRewardIds.empty()) continue;
        m_groups.Add(Instantiate(groupTemplate, groupsRoot));
        m_groups.back()->Populate(record);
    }
    StartRoutine(RunTimers());
    co_await UIScreen::PushRoutine(info);
}

Routine ScheduleRewardDetailsController::RunTimers()
{
    while (true) {
        co_await Seconds(1);
        for (const Ref<UIScheduleRewardGroup>& group : m_groups) group->UpdateTimer();
    }
}

void ScheduleRewardDetailsController::OnFocus()
{
    UIScreen::OnFocus();
    ReUpdateGroupUI(true);
    if (BadgingSystemManager_R48::HasInstance()) BadgingSystemManager_R48::Instance()->DispatchVipBadgeChanged();
    if (PlayerInfoScript::State().ActiveTutorialState) CloseScreen(); // it would lie over what is taught
}

void ScheduleRewardDetailsController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onSubscriptionVerify, &ScheduleRewardDetailsController::ReUpdateGroupUI);
}

void ScheduleRewardDetailsController::ReUpdateGroupUI(bool)
{
    for (const Ref<UIScheduleRewardGroup>& group : m_groups) group->ReUpdateUI();
    StableSort(m_groups, [](const Ref<UIScheduleRewardGroup>& a, const Ref<UIScheduleRewardGroup>& b) {
        return PlaceOf(a->Record()) < PlaceOf(b->Record());
    });
    for (int i = 0; i < m_groups.Count(); ++i) m_groups[size_t(i)]->GetObject().SetSiblingIndex(i);
}
