#include "store/screen/StoreConfirmModals.h"

#include "analytics/PaymentFunnel.h"
#include "analytics/ProposalContext.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/core/Reset.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/ProposalReports.h"
#include "store/offers/StockCheck.h"
#include "store/purchase/StoreData.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreConfirmModalLoader.h"
#include "store/screen/SubscriptionMarks.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static const OnReload s_reset([] { StoreConfirmModalEvent::onCloseStoreConfirmPopup.Clear(); });

DESCRIBE(StoreConfirmModals)
{
    FIELDS(thisCanvas, ScreenMainRoot, mOfferNameLbl, mOfferDescriptionLbl, mItemsContainer, mItemTemplate, mRowTemplate, mIngamePrizeLbl,
        mInAppPrizeLbl, mPrizeImg, mBuyBtn, mBackgroundBuyBtn, mGreenColor, mGreyColor, mGoldColor)
    OPTIONAL_FIELDS(ShowPanelTween, HidePanelTween, mTweenShakeBuyBtn, mTimerParent, mTimerLbl, mVPBonusParent, mVPBonusLbl, mStockLbl,
        mRequirementParent, mRequirementLbl, mVipRequireParent, mVipLevelRequireImg, subsReqGroup, mSubscribeBtn)
    OPTIONAL_FIELDS(mDiscountParent, mSlashPrizeLbl, mCurrentCurrencyParent, mCurrentCurrencyImg, mCurrencyPlayerHasLbl,
        mBestValueTagParent, mBestValueLbl, mBestValueImg, mTagBestColor, mTagFastColor)
    BUTTONS(OnClickBuy, OnClickOffersClose, OnClickOfferSubscribe, OnClickVipPointBonus, OnClickCurrentCurrenyParent)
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
    Show({std::move(callback), offer, product}, setInteracted);
}
void StoreConfirmModals::Show(const Question& question, bool setInteracted)
{
    const Ptr<OffersData> offer = question.offer;
    if (!offer || IsUp()) return;
    m_question = question;
    storeOrder = question.order;
    mStoreData = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
    if (setInteracted) OffersDataManager::Instance().OfferInteracted(*offer);
    SetupOffer();
    const int64_t left = offer->GetSecondsOnOffer();
    m_countdown = left > 0 ? Countdown::Until(TFUtils::EpochTime() + left, Countdown::Source::ServerClock) : Countdown();
    ShowTimer();
    if (const Ptr<SidebarLinkData> link = SidebarLinkDataManager::Instance().GetData("sbl_" + offer->ID)) link->StartCooldown();
    ProposalReports::Offer(*offer, ProposalActionType::open, storeOrder);
    Open();
}

void StoreConfirmModals::ShowConversion(const Ptr<StoreData>& package, Callback<bool> callback)
{
    if (!package || IsUp()) return;
    storeOrder = -1;
    m_question = {};
    mStoreData = package;
    m_converted = std::move(callback);
    m_countdown = {};
    Write(mOfferNameLbl, package->Name());
    SetCurrencyConversionDescriptionText(*package);
    SetupVipPointsBonus();
    for (const Ref<SceneObject>& part : {mTimerParent, mRequirementParent, mSubscribeBtn, mDiscountParent, mBestValueTagParent})
        Switch(part, false);
    for (const Ref<Text>& text : {mStockLbl, mInAppPrizeLbl}) Switch(text, false);
    SetupReward(0, {New<RewardEntry>(package->CurrencyConvertTo, package->CurrencyCountTo)}, {});
    ShowCost(package->CurrencyConvertFrom, package->CurrencyCountFrom);
    mBackgroundBuyBtn->SetColor(mGreenColor);
    ProposalReports::Conversion(*package, ProposalActionType::open, storeOrder, /*withTexts=*/true);
    Open();
}

void StoreConfirmModals::Open()
{
    IsUp() = true;
    if (HidePanelTween) HidePanelTween->ForceEnd(); // of the last question
    m_checksStock = false;
    Switch(ScreenMainRoot, true);
    mBuyBtn->SetInteractable(true);
    const bool isFree = m_question.offer && m_question.offer->IsFreeOffer(mStoreData);
    mBuyBtn->GetObject().SetTag(isFree ? "" : "Costs");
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
    BackButtonManager::StopListening(Bind(this, &StoreConfirmModals::OnClickOffersClose));
    StoreConfirmModalEvent::onCloseStoreConfirmPopup();
    const auto end = [](StoreConfirmModals& self) {
        if (self.confirmModalOpen) return;
        Switch(self.ScreenMainRoot, false);
        Empty(self.mItemsContainer);
    };
    PlayTween(HidePanelTween, Bind(this, end));
}

void StoreConfirmModals::OnEnabled() { Follow(this, ICMultiplayerEvent::onPurchaseCredited, &StoreConfirmModals::OnPurchaseCredited); }
void StoreConfirmModals::OnDisabled() { Hide(); }
void StoreConfirmModals::OnPurchaseCredited(const std::string& package, const std::string& offer, const std::string& transaction)
{
    ProposalReports::Credited(package, offer, transaction, storeOrder);
}

int StoreConfirmModals::GetStoreConfirmModalLayer() { return thisCanvas ? thisCanvas->GetSortingOrder() : -1; }

void StoreConfirmModals::HideOnPushSubscriptionScreen() { SteppingAside::Hide(ScreenMainRoot->GetComponent<CanvasGroup>()); }
void StoreConfirmModals::ShowOnCloseSubscriptionScreen() { SteppingAside::Show(ScreenMainRoot->GetComponent<CanvasGroup>()); }

// ---- Its end

void StoreConfirmModals::ShowTimer()
{
    const int64_t left = m_countdown.IsSet() ? m_countdown.SecondsLeft() : 0;
    Switch(mTimerParent, left > 0 && OffersData::ShowsTimer(left));
    Write(mTimerLbl, PlayerInfoScript::BuildSeasonDaysString(left));
}

void StoreConfirmModals::OnFrame()
{
    if (!confirmModalOpen || !m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    ShowTimer();
    if (m_countdown.IsOver()) OnClickOffersClose();
}

// ---- The answer

void StoreConfirmModals::ShakeButtonBuy() { PlayTween(mTweenShakeBuyBtn); }

void StoreConfirmModals::OnClickBuy()
{
    if (!confirmModalOpen || m_checksStock) return;
    PaymentFunnel::SetStep(PaymentFunnel::Step::BuyButtonTap, m_question.offer);
    if (!m_question.offer) {
        const Callback<bool> converted = std::exchange(m_converted, nullptr);
        ProposalReports::Conversion(*mStoreData, ProposalActionType::accept, storeOrder);
        Hide();
        return converted(true);
    }
    const Question question = m_question;
    const Ptr<OffersData>& offer = question.offer;
    if (!offer->IsPassSubsRequirement()) {
        ShakeButtonBuy();
        return OfferRequirement::ExplainMissingSubscription(*offer, Bind(this, &StoreConfirmModals::OnClickOfferSubscribe));
    }
    if (!offer->IsPassVipRequirement()) {
        if (PlayerInfoScript::Player().vipLevel() >= offer->VipReq) return ShakeButtonBuy(); // it is not active
        Hide();
        question.callback(false, offer);
        return UIManager::Instance()->QueuePush("frontEnd_vip_info_popup",
            New<ScreenInfo>(ScreenInfo{{"data_to_reopen_offer_detail_popup", question}, {"vip_level", offer->VipReq}}), /*showOnTop=*/true);
    }
    if (offer->OfferType == OfferTypeEnum::AlternativeCurrency || offer->IsFreeOffer()) {
        ++PlayerInfoScript::State().UponLoginTriggerPoint;
        OffersTriggerPointDataManager::SurfaceAfterPurchase(offer->ID, "Roster");
        return OnInStock(question);
    }
    if (!question.product) return OfferRequirement::TellThereAreNoProducts();
    m_checksStock = true;
    CheckStock(offer->ID, Bind(this, [question](StoreConfirmModals& self, bool isInStock) {
        if (!self.m_checksStock || self.m_question.offer != question.offer) return; // it was closed meanwhile
        self.m_checksStock = false;
        if (isInStock) self.OnInStock(question);
    }));
    ++PlayerInfoScript::State().UponLoginTriggerPoint;
    OffersTriggerPointDataManager::SurfaceAfterPurchase(offer->ID, "Roster");
}

void StoreConfirmModals::OnInStock(const Question& question)
{
    Hide();
    ProposalReports::Offer(*question.offer, ProposalActionType::accept, storeOrder);
    question.callback(true, question.offer);
}

void StoreConfirmModals::OnClickOfferSubscribe()
{
    const Question question = m_question;
    if (!question.offer) return;
    PlayerInfoScript::Player().isShownOfferDetailPopup = true;
    Hide();
    const std::string lacking = question.offer->GetSubsNotPass();
    const std::string group = lacking.empty() ? PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting(false) : lacking;
    UIManager::Instance()->QueuePush("frontEnd_subs_offer_details_r32",
        New<ScreenInfo>(ScreenInfo{{"sub_group_id", group}, {"data_to_reopen_offer_detail_popup", question}}), /*showOnTop=*/true);
}

void StoreConfirmModals::OnClickOffersClose()
{
    if (!confirmModalOpen || m_checksStock) return;
    const Question question = m_question;
    const Callback<bool> converted = std::exchange(m_converted, nullptr);
    Hide();
    PaymentFunnel::SetStep(PaymentFunnel::Step::CloseOfferDetailPopup, question.offer);
    if (question.offer) {
        ProposalReports::Offer(*question.offer, ProposalActionType::decline, storeOrder);
        return question.callback(false, question.offer);
    }
    ProposalReports::Conversion(*mStoreData, ProposalActionType::decline, storeOrder);
    converted(false);
}
