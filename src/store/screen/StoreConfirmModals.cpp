#include "store/screen/StoreConfirmModals.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/PaymentFunnel.h"
#include "analytics/ProposalContext.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/SCSUserAttributes.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/StoreConfirmModalLoader.h"
#include "store/StoreEvents.h"
#include "store/StoreRequests.h"
#include "store/vip/SubscriptionGroupData.h"
#include "superstars/rows/TokenData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static const OnReload s_reset([] { StoreConfirmModalEvent::onCloseStoreConfirmPopup.Clear(); });

DESCRIBE(StoreConfirmModals)
{
    FIELDS(thisCanvas, ScreenMainRoot, mOfferNameLbl, mOfferDescriptionLbl, mItemsContainer, mItemTemplate, mPriceLbl, mPrizeImg, mBuyBtn)
    OPTIONAL_FIELDS(ShowPanelTween, HidePanelTween, mTweenShakeBuyBtn, mTimerParent, mTimerLbl, mVPBonusLbl, mStockLbl, mRequirementLbl,
        mSlashPrizeLbl, mHaveLbl)
    BUTTONS(OnClickBuy, OnClickOffersClose)
}

static bool& IsUp() { return StoreConfirmModalLoader::Instance()->modalShown; }

Ref<StoreConfirmModals> StoreConfirmModals::Instance()
{
    return StoreConfirmModalLoader::HasInstance() ? StoreConfirmModalLoader::Instance()->Controller() : nullptr;
}

// ---- Showing

void StoreConfirmModals::Show(
    OfferConfirmCallback callback, const Ptr<OffersData>& offer, const Ptr<ZQXIAPProduct>& product, bool setInteracted)
{
    if (!offer || IsUp()) return;
    m_question = {std::move(callback), offer, product};
    m_package = nullptr;
    if (setInteracted) OffersDataManager::Instance().OfferInteracted(*offer);
    ShowOffer();
    StampCooldown();
    Report(ProposalActionType::open);
    Open();
}

void StoreConfirmModals::ShowConversion(const Ptr<StoreData>& package, Callback<bool> callback)
{
    if (!package || IsUp()) return;
    m_question = {};
    m_package = package;
    m_converted = std::move(callback);
    Write(mOfferNameLbl, package->Name());
    Write(mOfferDescriptionLbl, package->Description());
    for (const Ref<Text>& text : {mStockLbl, mRequirementLbl, mVPBonusLbl, mSlashPrizeLbl}) Switch(text, false);
    Switch(mTimerParent, false);
    ShowRewards({New<RewardEntry>(package->CurrencyConvertTo, package->CurrencyCountTo)});
    ShowCost(CurrencyDataManager::Instance().GetData(package->CurrencyConvertFrom), nullptr, package->CurrencyCountFrom);
    Open();
}

void StoreConfirmModals::Open()
{
    IsUp() = true;
    if (HidePanelTween) HidePanelTween->ForceEnd(); // of the last question
    Switch(ScreenMainRoot, true);
    mBuyBtn->SetInteractable(true);
    if (const int top = UIManager::Instance()->GetMaxLayer(); top >= thisCanvas->GetSortingOrder()) thisCanvas->SetSortingOrder(top + 1);
    PlayTween(ShowPanelTween);
    confirmModalOpen = true;
    BackButtonManager::Listen(Bind(this, &StoreConfirmModals::OnClickOffersClose));
}

void StoreConfirmModals::Hide()
{
    if (!confirmModalOpen) return;
    confirmModalOpen = IsUp() = m_checksStock = false;
    mBuyBtn->SetInteractable(false); // one press buys once
    ICMultiplayerEvent::CheckIAPOfferEvent -= Bind(this, &StoreConfirmModals::OnInStock);
    BackButtonManager::StopListening(Bind(this, &StoreConfirmModals::OnClickOffersClose));
    StoreConfirmModalEvent::onCloseStoreConfirmPopup();
    const auto end = [](StoreConfirmModals& self) {
        if (!self.confirmModalOpen) Switch(self.ScreenMainRoot, false);
    };
    if (HidePanelTween) HidePanelTween->PlayWithCallback(Bind(this, end));
    else Switch(ScreenMainRoot, false);
}

void StoreConfirmModals::OnDisabled() { Hide(); }

int StoreConfirmModals::GetStoreConfirmModalLayer() { return thisCanvas ? thisCanvas->GetSortingOrder() : -1; }

void StoreConfirmModals::HideOnPushSubscriptionScreen()
{
    if (const Ref<CanvasGroup> group = ScreenMainRoot->GetComponent<CanvasGroup>()) {
        group->SetAlpha(0);
        group->SetCatchesTouches(false);
    }
}
void StoreConfirmModals::ShowOnCloseSubscriptionScreen()
{
    if (const Ref<CanvasGroup> group = ScreenMainRoot->GetComponent<CanvasGroup>()) {
        group->SetAlpha(1);
        group->SetCatchesTouches(true);
    }
}

// ---- What it says about an offer

void StoreConfirmModals::ShowOffer()
{
    const OffersData& offer = *m_question.offer;
    Write(mOfferNameLbl, offer.StoreItemName());
    const std::string description = offer.StoreItemDescription();
    Switch(mOfferDescriptionLbl, !description.empty());
    Write(mOfferDescriptionLbl, description);

    List<Ptr<RewardEntry>> rewards = offer.bonuses;
    rewards.AddAll(offer.gifts);
    ShowRewards(rewards);
    ShowOfferPrice();

    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer.hardCurrencyPackageID);
    Switch(mVPBonusLbl, package && package->VipPoint > 0);
    if (package) Write(mVPBonusLbl, ZQXLocalization::Fill("!!R37_VIP_POINTS_TOOLTIP", package->VipPoint));
    Switch(mStockLbl, offer.ShowStock);
    Write(mStockLbl, offer.Stock() == 1
                         ? ZQXLocalization::Get("!!STORE_ONE_TIME")
                         : ZQXLocalization::Fill("!!R37_STOCK_LIMIT", offer.Stock(), std::max(offer.Stock(), offer.StockMax)));
    const std::string group = offer.GetSubsNotPass();
    const Ptr<SubscriptionGroupData> row = SubscriptionGroupDataManager::Instance().GetData(group);
    const bool lacksVip = !offer.IsPassVipRequirement();
    Switch(mRequirementLbl, lacksVip || !group.empty());
    Write(mRequirementLbl, !group.empty()
                               ? ZQXLocalization::Fill("!!R32_SUBS_SUBSRIPTION_REQUIRED", row ? ZQXLocalization::Get(row->Name) : group)
                               : ZQXLocalization::Fill("!!R37_OFFER_POPUP_NOT_MEET_VIP_REQUIRE", offer.VipReq));
    m_countdown = Countdown::Until(TFUtils::EpochTime() + std::max<int64_t>(0, SecondsLeft()), Countdown::Source::ServerClock);
    ShowTimer();
}

void StoreConfirmModals::ShowRewards(const List<Ptr<RewardEntry>>& rewards)
{
    Empty(mItemsContainer);
    for (const Ptr<RewardEntry>& reward : rewards)
        Instantiate(mItemTemplate, mItemsContainer)->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(reward);
}

void StoreConfirmModals::ShowOfferPrice()
{
    const Ptr<OffersData>& offer = m_question.offer;
    const OffersData::Price price = offer->GetOfferPrice(m_question.product);
    Switch(mSlashPrizeLbl, !price.before.empty());
    Write(mSlashPrizeLbl, ZQXLocalization::Fill("!!STORE_PRICE_BEFORE", price.before));
    if (offer->OfferType == OfferTypeEnum::AlternativeCurrency && offer->AlternativeCostAmount > 0)
        return ShowCost(offer->AltCurrency(), offer->AltToken(), offer->AlternativeCostAmount);
    Switch(mPrizeImg, false);
    Switch(mHaveLbl, false);
    Write(mPriceLbl, offer->IsFreeOffer() ? ZQXLocalization::Get("!!BUTTON_CLAIM") : price.now);
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
    if (m_question.product || !package || offer->IsFreeOffer()) return;
    const auto onProduct = [offer](StoreConfirmModals& self, const Ptr<ZQXIAPProduct>& product) {
        if (!product || self.m_question.offer != offer) return;
        self.m_question.product = product;
        self.ShowOfferPrice();
    };
    LKIAPManager::Instance()->GetProductInfoWithCallback(package->ProductID(), Bind(this, onProduct));
}

void StoreConfirmModals::ShowCost(const Ptr<CurrencyData>& currency, const Ptr<TokenData>& token, int amount)
{
    const LKResourceData& resources = PlayerInfoScript::Resources();
    const int64_t owned = currency ? resources.GetCurrencyAmount(currency->ID) : resources.GetTokenCount(token);
    Switch(mPrizeImg, currency || token);
    if (currency) currency->LoadTextureToImage(mPrizeImg);
    else if (token) token->LoadTextureToImage(mPrizeImg);
    Write(mPriceLbl, ZQXLocalization::GetFormattedNumber(amount));
    Switch(mHaveLbl, true);
    Write(mHaveLbl, ZQXLocalization::Fill("!!STORE_YOU_HAVE", ZQXLocalization::GetFormattedNumber(int(owned))));
}

// ---- Its end

int64_t StoreConfirmModals::SecondsLeft() const
{
    OffersData& offer = *m_question.offer;
    if (offer.OneTimeOfferDuration < 1) return offer.GetExpirationTime() ? offer.GetTimeLeftInSec() : 0;
    return Preferences::GetInt("LEAGUE_UP_TIME") + int64_t(offer.OneTimeOfferDuration) * 60 - TFUtils::EpochTime();
}

void StoreConfirmModals::ShowTimer()
{
    const int64_t left = m_countdown.SecondsLeft();
    const int days = MiscParams::Instance().OfferTimerThresholdShow; // -1: always
    Switch(mTimerParent, left > 0 && (days == -1 || left <= int64_t(days) * 86400));
    Write(mTimerLbl, PlayerInfoScript::BuildSeasonDaysString(left));
}

void StoreConfirmModals::OnFrame()
{
    if (!confirmModalOpen || !m_question.offer || !m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    const bool hadTime = mTimerParent && mTimerParent->IsActiveItself();
    ShowTimer();
    if (hadTime && m_countdown.IsOver()) OnClickOffersClose();
}

// The button that leads here from other screens rests for a while.
void StoreConfirmModals::StampCooldown() const
{
    const std::string id = "sbl_" + m_question.offer->ID;
    const Ptr<SidebarLinkData> link = SidebarLinkDataManager::Instance().GetData(id);
    if (!link) return;
    PlayerInfoScript::Player().CoolDownOffers.Set(id, uint32_t(TFUtils::EpochTime() + link->Cooldown * 60));
    Multiplayer::AddOfferCoolDown(id, link->Cooldown)->Execute();
}

// ---- The answer

void StoreConfirmModals::OnClickBuy()
{
    if (!confirmModalOpen || m_checksStock) return;
    if (m_package) {
        const Callback<bool> converted = std::exchange(m_converted, nullptr);
        Hide();
        return converted(true);
    }
    const Question question = m_question;
    const OffersData& offer = *question.offer;
    PaymentFunnel::SetStep(PaymentFunnel::Step::BuyButtonTap, question.offer);
    if (!offer.IsPassSubsAndVipRequirement()) return Refuse();
    if (offer.OfferType != OfferTypeEnum::AlternativeCurrency && !offer.IsFreeOffer()) return CheckStock();
    Hide();
    UpdateTriggerPointOffers();
    Report(ProposalActionType::accept);
    question.callback(true, question.offer);
}

void StoreConfirmModals::Refuse()
{
    const Question question = m_question;
    PlayTween(mTweenShakeBuyBtn);
    if (const std::string group = question.offer->GetSubsNotPass(); !group.empty()) {
        const Ptr<SubscriptionGroupData> row = SubscriptionGroupDataManager::Instance().GetData(group);
        SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Fill("!!R37_OFFER_POPUP_NOT_MEET_SUBS_REQUIRE", ToUpper(row ? ZQXLocalization::Get(row->Name) : group)),
            ZQXLocalization::Get("!!R37_OFFER_POPUP_NOT_MEET_SUBS_REQUIRE_DESC"), Bind(this, &StoreConfirmModals::OnClickOfferSubscribe),
            ZQXLocalization::Get("!!R32_SUBSCRIPTIONS"));
        return;
    }
    if (PlayerInfoScript::Player().vipLevel() >= question.offer->VipReq) return;
    Hide();
    question.callback(false, question.offer);
    UIManager::Instance()->QueuePush("frontEnd_vip_info_popup",
        New<ScreenInfo>(ScreenInfo{{"data_to_reopen_offer_detail_popup", question}, {"vip_level", question.offer->VipReq}}));
}

void StoreConfirmModals::OnClickOfferSubscribe()
{
    const Question question = m_question;
    if (!question.offer) return;
    PlayerInfoScript::Player().isShownOfferDetailPopup = true;
    Hide();
    UIManager::Instance()->QueuePush("frontEnd_subs_offer_details_r32",
        New<ScreenInfo>(ScreenInfo{{"sub_group_id", question.offer->GetSubsNotPass()}, {"data_to_reopen_offer_detail_popup", question}}));
}

// Money is only taken for what is still there.
void StoreConfirmModals::CheckStock()
{
    if (!m_question.product) {
        SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!PURCHASE_NO_PRODUCTS_TITLE"), ZQXLocalization::Get("!!PURCHASE_NO_PRODUCTS_BODY"));
        return;
    }
    m_checksStock = true;
    ICMultiplayerEvent::CheckIAPOfferEvent += Bind(this, &StoreConfirmModals::OnInStock);
    const auto end = [](StoreConfirmModals& self, auto&&...) { // a refusal has been explained; the player may try again
        self.m_checksStock = false;
        ICMultiplayerEvent::CheckIAPOfferEvent -= Bind(&self, &StoreConfirmModals::OnInStock);
    };
    const Ptr<TFServerOp> request = Multiplayer::CheckIAPOffer(m_question.offer->ID, Bind(this, end));
    request->IfLost(Bind(this, end));
    Multiplayer::ExecuteWithBlocking(request);
}

void StoreConfirmModals::OnInStock()
{
    const Question question = m_question;
    Hide();
    UpdateTriggerPointOffers();
    Report(ProposalActionType::accept);
    question.callback(true, question.offer);
}

void StoreConfirmModals::OnClickOffersClose()
{
    if (!confirmModalOpen || m_checksStock) return;
    const Question question = m_question;
    const Callback<bool> converted = std::exchange(m_converted, nullptr);
    Hide();
    if (m_package) return converted(false);
    PaymentFunnel::SetStep(PaymentFunnel::Step::CloseOfferDetailPopup, question.offer);
    Report(ProposalActionType::decline);
    question.callback(false, question.offer);
}

// Buying one offer can bring others.
void StoreConfirmModals::UpdateTriggerPointOffers() const
{
    const Ptr<OffersTriggerPointData> point = OffersTriggerPointDataManager::Instance().GetData("PurchasingOffer");
    if (!point) return;
    GameStateData& state = PlayerInfoScript::State();
    ++state.UponLoginTriggerPoint;
    for (const Ptr<SidebarLinkData>& link :
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home2, SidebarLinkType::Offer))
        for (const OffersTriggerPointItem& item : point->Items()) {
            if (item.SideBarLinkID != link->ID || item.Condition != m_question.offer->ID || state.listNormalOffers.Contains(link->ID))
                continue;
            state.listNormalOffers.Set(link->ID, link);
            state.listNameTriggerPoint.Set(link->ID, "PurchasingOffer");
            state.TrackScreenTriggerPoint.Set(link->OfferId, "Roster");
        }
}

void StoreConfirmModals::Report(ProposalActionType action) const
{
    const Ref<LKAnalyticsManager> reports = LKAnalyticsManager::Instance();
    OffersData& offer = *m_question.offer;
    if (!reports) return;
    int64_t whole = -1, left = -1;
    SCSUserAttributes::GetOfferTimes(
        offer.MagnetOffer ? offer.OfferInteractedDate : offer.StartDate, offer.GetExpirationTime(), whole, left);
    reports->TrackProposal_Offer(offer, {ProposalLocationType::store, ProposalContext::descStore}, action, storeOrder, "", "", whole, left);
}
