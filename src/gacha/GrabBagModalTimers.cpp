// GrabBagModalScript: bags that come with time, the free one and those of subscriptions.
#include "gacha/GrabBagModalScript.h"

#include "app/profile/inventory/InventoryOpenController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/FactionR23Util.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/league/PlayerLeagueData.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "store/offers/OffersData.h"
#include "store/StoreEvents.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionScheduledRewardData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

void GrabBagModalScript::DressOpenButton(const Ptr<Sprite>& look, const std::string& label)
{
    if (!OpenButtonRoot) return;
    if (const Ref<Image> image = OpenButtonRoot->GetComponent<Image>()) image->SetSprite(look);
    if (const Ref<Button> button = OpenButtonRoot->GetComponent<Button>()) button->SetInteractable(true);
    Write(OpenButtonRoot->GetComponentBelow<Text>(Inactive::Include), label);
}

// ---- A bag of the store

Routine GrabBagModalScript::DoTimerUpdate()
{
    while (const int left = mGrabBag ? mGrabBag->timeLeft() : 0) {
        Switch(TimerObject, OffersData::ShowsTimer(left));
        Write(TimerText, FactionR23Util::BuildSeasonDaysString(uint32_t(left)));
        co_await Seconds(1);
    }
    Switch(TimerObject, true);
    Write(TimerText, ZQXLocalization::Get("!!ENDED"));
}

// ---- The rewards of a subscription

void GrabBagModalScript::ShowSubscriptionLayout()
{
    mScheduleRwCoroutine.Stop();
    Switch(mSubscriptionBtn, false);
    ShowAvailable(Grouped(Row() ? mGrabBag->availableCount() : 0));
    if (!Row() || !mPlayerSubsData || !mScheduleRWData) return;

    const int stock = mGrabBag->Stock();
    const int next = mPlayerSubsData->RemainTime(mScheduleRWData->ID); // when the next reward comes, in Unix seconds
    ShowOpenButton(OpenButton::None);
    if (stock >= 1) {
        ShowOpenButton(stock > 1 ? OpenButton::All : OpenButton::One);
        DressOpenButton(UIButtonGreenImage, ZQXLocalization::Get("!!FACTION_RECRUITMENT_OPEN"));
        if (next > 0)
            mScheduleRwCoroutine = StartRoutine(DoScheduleRewardTimerUpdate(PlayerSubsData::RemainTimeDelta(next), /*updatesText*/ false));
    } else if (!mPlayerSubsData->IsSubscriber()) {
        Switch(mSubscriptionBtn, true);
    } else if (next > 0 && uint32_t(next) == mPlayerSubsData->SubscriptionEndTime) { // nothing more comes unless it is renewed
        ICMultiplayerEvent::onSubscriptionVerify -= Bind(this, &GrabBagModalScript::OnSubscriptionChange);
        ICMultiplayerEvent::onSubscriptionVerify += Bind(this, &GrabBagModalScript::OnSubscriptionChange);
    } else if (next > 0) {
        ShowOpenButton(OpenButton::One);
        DressOpenButton(UIButtonGreyImage, {});
        OpenButtonRoot->GetComponent<Button>()->SetInteractable(false);
        mScheduleRwCoroutine = StartRoutine(DoScheduleRewardTimerUpdate(1, /*updatesText*/ true));
    }
}

Routine GrabBagModalScript::DoScheduleRewardTimerUpdate(double interval, bool updatesText)
{
    const Ref<Text> label = updatesText ? OpenButtonRoot->GetComponentBelow<Text>(Inactive::Include) : nullptr;
    do { // at least one wait, or a time that is up would refresh and start this again without end
        Write(label, PlayerInfoScript::BuildSeasonDaysString(mGrabBag->timeLeft()));
        co_await Seconds(interval);
    } while (mGrabBag->timeLeft() > 0);
    TakeScheduleOf(*mPlayerSubsData);
}

void GrabBagModalScript::OnSubscriptionChange(bool)
{
    if (!mPlayerSubsData || !mScheduleRWData) return;
    if (mPlayerSubsData->IsSubscriber()) ICMultiplayerEvent::onSubscriptionVerify -= Bind(this, &GrabBagModalScript::OnSubscriptionChange);
    TakeScheduleOf(*mPlayerSubsData);
}

void GrabBagModalScript::OnUpdatePlayerSubsScheduleRewards(PlayerSubsData& subscription, const std::string& scheduleID)
{
    if (mScheduleRWData && scheduleID == mScheduleRWData->ID) TakeScheduleOf(subscription);
}

void GrabBagModalScript::TakeScheduleOf(PlayerSubsData& subscription)
{
    if (!mGrabBag) return;
    mGrabBag->SetTimeLeft(subscription.RemainTime(mScheduleRWData->ID));
    mGrabBag->SetStock(subscription.GetUnclaimCount(mScheduleRWData->ID));
    RefreshDisplay();
}

// The queue of the screens keeps the order: the offer comes when this one has gone.
void GrabBagModalScript::OnClickSubscription()
{
    if (!mPlayerSubsData) return;
    Close();
    SubscriptionOfferDetailController_r32::Open(mPlayerSubsData->SubscriptionGroupId, /*showOnTop=*/true);
}

// ---- The free bag of the day

int64_t GrabBagModalScript::FreeBagTokens()
{
    return PlayerInfoScript::Resources().GetCurrencyAmount(PlayerLeagueConfigDataManager::Instance().FreeBagCurrencyName);
}

void GrabBagModalScript::UpdateDailyFreeBagUI()
{
    const int64_t wait = PlayerInfoScript::Player().GetDailyBagTokenAvailableTime();
    const int64_t available = FreeBagTokens() + (wait == 0 ? 1 : 0);
    Write(NumAvailable, ZQXLocalization::Fill("!!NUM_AVAILABLE", available));
    if (available > 0) return DressOpenButton(UIButtonGreenImage, ZQXLocalization::Get("!!BUTTON_CLAIM"));
    const std::string countdown = PlayerInfoScript::BuildSeasonDaysString(wait);
    DressOpenButton(UIButtonGreyImage, ZQXLocalization::Get("!!FREE_BAG_WAITPOPUP") + ": " + countdown);
}

Routine GrabBagModalScript::IE_UpdateDailyFreeBagUI()
{
    UpdateDailyFreeBagUI();
    while (PlayerInfoScript::Player().GetDailyBagTokenAvailableTime() != 0) {
        co_await Seconds(1);
        UpdateDailyFreeBagUI();
    }
}

void GrabBagModalScript::ShowLeagueStrip()
{
    const int ownLeague = PlayerInfoScript::League().CurrentLeagueLevel();
    const bool isBrowsing = currentLeagueId > 0;
    const bool isOfOtherLeague = isBrowsing && currentLeagueId != ownLeague;
    Switch(objR42FreeBagRoot, isBrowsing);
    Switch(objButtonsRoot, !isOfOtherLeague);
    Switch(freeBagUnlockLeague, isOfOtherLeague);
    if (!isBrowsing) return;
    if (nextButtonR42) nextButtonR42->SetInteractable(currentLeagueId != PlayerLeagueDataManager::Instance().MaxLeagueLevel());
    if (prevButtonR42)
        prevButtonR42->SetInteractable(currentLeagueId != PlayerLeagueManager::GetFeatureUnlockLevel(FeatureGating::FreeBag));
    Write(freeBagUnlockLeague, ownLeague < currentLeagueId ? ZQXLocalization::Fill("!!R42_UNLOCK_AT_LEAGUE", currentLeagueId) : "");
}

void GrabBagModalScript::OnLeagueFreeBagChange(int delta)
{
    const Ptr<PlayerLeagueData> league = PlayerLeagueDataManager::Instance().GetData(std::to_string(currentLeagueId + delta));
    const Ptr<GrabBagData> row = league ? GrabBagDataManager::Instance().GetData(league->FreeBagID) : nullptr;
    if (!row) return;
    currentLeagueId += delta;
    InventoryOpenController::GrabBag(New<GrabBag>(row, /*paidWithToken*/ true), currentLeagueId, false);
}
