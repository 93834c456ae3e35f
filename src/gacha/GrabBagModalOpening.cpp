// GrabBagModalScript: from the tap to the opened bag.
#include "gacha/GrabBagModalScript.h"

#include "app/profile/LKCashContract.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "events/missions/MissionManager.h"
#include "factions/headquarters/MerchStoreItemDetails.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabBagRewards.h"
#include "gacha/LootReports.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "pvp/shop/VersusShopBagItem_R36.h"
#include "pvp/VersusRequests.h"
#include "store/screen/StorePackOfferPopup.h"
#include "store/StoreRequests.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionScheduledRewardData.h"
#include "store/vip/VipRequests.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

// ---- Taps

void GrabBagModalScript::OnClickBuy()
{
    if (mIsOpening) return;
    fire_analytics = true;
    GetAndOpenFunction(Payment::Buy, HowMany::One);
}

void GrabBagModalScript::OnClickOpen(bool opensAll)
{
    if (mIsOpening) return;
    if (opensAll && !PlayerInfoScript::Player().didShowInfo) OnShowInfo(/*opensAllAfterwards*/ true);
    else if (IsFreeDailyBag()) OpenFreeBag();
    else if (mMode == GrabBagMode::SubsScheduleReward) ClaimScheduledReward(opensAll ? HowMany::All : HowMany::One);
    else if (mMode == GrabBagMode::CashContractBag) ClaimContractReward();
    else if (opensAll) OpenAll();
    else OpenWithoutReport(HowMany::One);
}

void GrabBagModalScript::OnShowInfo(bool opensAllAfterwards)
{
    const Ptr<ScreenInfo> info = New<ScreenInfo>();
    if (opensAllAfterwards && !PlayerInfoScript::Player().didShowInfo)
        info->Add("callback", Callback<>(Bind(this, [](GrabBagModalScript& self) { self.OnClickOpen(true); })));
    UIManager::Instance()->QueuePush("frontEnd_grabbag_showinfo", info, /*showOnTop*/ true);
}

void GrabBagModalScript::OpenFreeBag()
{
    if (FreeBagTokens() < 1 && PlayerInfoScript::Player().GetDailyBagTokenAvailableTime() != 0)
        return PlayTween(OpenButtonUnactiveAnimation);
    Multiplayer::ExecuteWithBlocking(Multiplayer::OpenFreeBag());
}

// Opens the free bag with its token. A player who has none claims one first.
void GrabBagModalScript::HandleOpenGrabFreeDailyBag()
{
    if (FreeBagTokens() > 0) OnClaimedFreeGrabBag(true, {});
    else PlayerInfoScript::Player().ClaimDailyBagToken(Bind(this, &GrabBagModalScript::OnClaimedFreeGrabBag));
}

void GrabBagModalScript::OnClaimedFreeGrabBag(bool, const Value&)
{
    GrabBagManager::Instance()->RequestPurchasableBags(
        GrabBagManager::RequestBagsFilter::Token, Bind(this, [](GrabBagModalScript& self, bool) { self.OpenWithoutReport(HowMany::One); }));
}

void GrabBagModalScript::ClaimScheduledReward(HowMany howMany)
{
    if (!mPlayerSubsData || !mScheduleRWData || !mGrabBag) return;
    isOpenAll = howMany == HowMany::All;
    totalOpenBag = isOpenAll ? mGrabBag->Stock() : 1;
    Switch(ButtonSkip, isOpenAll);
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::SubsClaimScheduleReward(mPlayerSubsData->SubscriptionGroupId, mScheduleRWData->ID, isOpenAll));
}

void GrabBagModalScript::ClaimContractReward()
{
    const Ptr<LKCashContract>& contract = PlayerInfoScript::Player().CashContract;
    if (!contract) return;
    const auto onAnswer = [bagSince = contract->NextBagSince()](GrabBagModalScript& self, bool success, const Value& answer) {
        self.CashContractBagOpenCallback(success, answer);
        if (success) LKCashContract::ReportClaim(bagSince);
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimCashContractRewards(contract->CashContractID, Bind(this, onAnswer)));
}

void GrabBagModalScript::CashContractBagOpenCallback(bool success, const Value&)
{
    if (success) BlockToasts(true);
}

void GrabBagModalScript::OnClickClaimMissionReward()
{
    BlockToasts(true);
    MissionManager::Instance()->ClaimMissionGrabBag(Bind(this, [](GrabBagModalScript& self, bool success) {
        if (!success) self.BlockToasts(false);
    }));
}

// The faction's store buys it, and then pushes this screen again to open it.
void GrabBagModalScript::R23MerchStoreOnClickBuy()
{
    if (const Ref<MerchStoreItemDetails> details = UIManager::Instance()->GetScreen<MerchStoreItemDetails>()) details->OnClickBuy();
}

void GrabBagModalScript::R23HandleEndPushRoutine()
{
    if (mSubMode != GrabBagR23SubMode::MerchStoreAutoOpen || !Row()) return;
    const auto done = [](GrabBagModalScript& self, bool isOpened) {
        if (!isOpened) self.StartRoutine(CloseWhenOnTop(&self)); // nothing else on this sheet would lead out
    };
    GrabBagManager::Instance()->RequestGrabBagBuyOpen({.bagID = Row()->ID, .isBuy = true, .isCashContract = true}, Bind(this, done));
}

void GrabBagModalScript::OnTapBuyVersusItem()
{
    if (mIsOpening || !mShopItemData || mShopItemData->IsPurchased()) return;
    Multiplayer::ExecuteWithBlocking(Multiplayer::BuyVersusItem(mShopItemData->ID));
}

// ---- Paying

void GrabBagModalScript::OpenAll()
{
    const Ptr<GrabBag> offered = Row() ? GrabBagManager::Instance()->purchaseableGrabBags.Get(Row()->ID) : nullptr;
    const int stock = offered ? offered->Stock : 0;
    if (stock < 1 || Balance() <= stock) {
        totalOpenBag = Balance();
        return OpenWithoutReport(HowMany::All);
    }
    // The request still names all tokens; the server opens only as many bags as it has left.
    const Callback<> openStock = Bind(this, [stock](GrabBagModalScript& self) {
        self.totalOpenBag = stock;
        self.OpenWithoutReport(HowMany::All);
    });
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R26_GRABBAG_OPEN_ALL_STOCK_LIMIT_TITLE"),
        ZQXLocalization::Fill("!!R26_GRABBAG_OPEN_ALL_STOCK_LIMIT_BODY", Balance(), stock), openStock, ZQXLocalization::Get("!!BUTTON_OK"),
        SimplePopupController::PopupPriority::Normal, /*ignoreBackButton*/ false, /*showClose*/ true);
}

void GrabBagModalScript::OpenWithoutReport(HowMany howMany)
{
    fire_analytics = false;
    GetAndOpenFunction(Payment::Open, howMany);
}

void GrabBagModalScript::GetAndOpenFunction(Payment payment, HowMany howMany)
{
    isOpenAll = howMany == HowMany::All;
    const Ptr<GrabBagData> row = Row();
    const Ptr<CurrencyData> currency = row ? row->Curency() : nullptr;
    if (!currency) return;
    const bool isOnSale = mGrabBag->timeLeft() > 0 && mMode != GrabBagMode::SubsScheduleReward;
    if (!isOnSale && !mGrabBag->useToken()) return;

    const int64_t balance = Balance(), price = mGrabBag->useToken() ? 1 : row->Cost();
    if (balance < price) return OfferMoreCurrency(currency->ID, price - balance, payment);
    BlockToasts(true);
    Switch(ButtonSkip, isOpenAll);
    if (!isOpenAll) totalOpenBag = 1;
    GrabBagManager::Instance()->RequestGrabBagBuyOpen({.bagID = row->ID,
        .count = isOpenAll ? balance : 1,
        .isBuy = payment == Payment::Buy,
        .isCashContract = mMode == GrabBagMode::CashContractBag});
}

void GrabBagModalScript::OfferMoreCurrency(const std::string& currencyID, int64_t missing, Payment payment)
{
    if (IsFreeDailyBag()) return;
    if (currencyID != "HardCurrency") {
        UIManager::Instance()->QueuePush(
            "frontEnd_ContextualUpsell_Popup_r45", New<ScreenInfo>(ScreenInfo{{"Currency", currencyID}}), /*showOnTop=*/true);
    } else {
        hideOnFocusLost = true;
        AbortReveal();
        StorePackOfferPopup::ShowCashPackOffer(
            missing, Bind(this, [payment](GrabBagModalScript& self) { self.GetAndOpenFunction(payment, HowMany::One); }), nullptr);
    }
    PlayErrorSound();
}

// ---- What was in it

GrabBagModalScript::Rewards GrabBagModalScript::TakeRewards(
    const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>& transaction)
{
    Rewards rewards;
    for (const Ptr<GrabBagOpenData>& item : items) rewards.Add(GrabBagRewards::GrabBagOpenDataToRewardEntry(*item));
    if (std::exchange(fire_analytics, false) && !items.empty())
        LKAnalyticsManager::TrackGrabBagOpenItem(*items.front(), *rewards.front(), transaction);
    return rewards;
}

void GrabBagModalScript::OnRequestBagOpenComplete(const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>& transaction)
{
    const Rewards rewards = TakeRewards(items, transaction);
    DoReveal(isOpenAll ? GrabBagRewards::Compact(rewards) : rewards);
    if (mMode != GrabBagMode::SubsScheduleReward) StartRoutine(RefreshDisplayLater());
}

Routine GrabBagModalScript::RefreshDisplayLater()
{
    co_await Seconds(0.3); // until the reveal covers it
    RefreshDisplay();
}

void GrabBagModalScript::OnRequestMissionRewardBagOpenComplete(
    const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>& transaction)
{
    fire_analytics = true;
    DoReveal(TakeRewards(items, transaction));
}

void GrabBagModalScript::OnBuyVersusItemSuccess(const std::string& id, int)
{
    if (!mShopItemData || id != mShopItemData->ID || !mShopItemData->ShopItemData()) return;
    Rewards rewards;
    for (const Ptr<RewardEntry>& reward : mShopItemData->ShopItemData()->Items) {
        const int copies = reward->GetItemType() == InventoryItemType::Poster ? reward->Amount : 1; // a poster's tile shows no amount
        for (int copy = 0; copy < copies; copy++) rewards.Add(reward);
    }
    DoReveal(std::move(rewards));
}
