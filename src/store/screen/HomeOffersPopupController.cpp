#include "store/screen/HomeOffersPopupController.h"

#include "analytics/PaymentFunnel.h"
#include "analytics/ProposalContext.h"
#include "analytics/TrackUIData_R49.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/RewardTileScript.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/ProposalReports.h"
#include "store/offers/StockCheck.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreConfirmModalLoader.h"
#include "store/screen/StoreMain.h"
#include "store/StoreEvents.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "ui/ScreenReports.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(HomeOffersPopupController)
{
    TEMPLATE("Prefabs/frontEnd_offers_home_screen_r53");
    FIELDS(ScreenMainRoot, objTime, txtTime, objButtonBuy, objButtonActiveVip, txtVipRequirement, mStockLbl, mPrizeLbl, mPrizeImg,
        txtNameLayoutSS, emphasizedBigItems, emphasizedItemsLeft, emphasizedItemsRight, mItemsContainer, itemTemplate)
    OPTIONAL_FIELDS(mTweenShakeBuyBtn, txtDescLayoutSS, extraValue, txtDiscount, ImgNoEmphasized, objInfor, objExtraValue, objDiscount,
        moreTemplate, vfxOffers)
    OPERATIONS(UpdateVfx)
    BUTTONS(OnClickOffersBuy, OnClickOfferSubscribe, OnClickOffersClose, OnClickClose)
}
static const ScreenFacts s_facts(HomeOffersPopupController::templateName, {.barWhenLeft = TitleBarStays::WhenScreenComes});

static bool& IsAnyUp() { return StoreConfirmModalLoader::Instance()->modalShown; }

Routine HomeOffersPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    isTriggerPoint = m_isAside = false;
    offersData = nullptr;
    currentOffer = info ? info->TryGet<Ptr<SidebarLinkData>>("currentOffer") : nullptr;
    if (currentOffer) {
        if (info->KeyExists("trigger_point")) PlayerInfoScript::State().TriggerPointId = info->Get<std::string>("trigger_point");
        const Ptr<OffersData> offer = currentOffer->GetOffer();
        const Ptr<StoreData> package = offer ? StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID) : nullptr;
        Show(&StoreMain::OfferConfirmModalCallback, offer, package ? LKIAPManager::GetProductDetail(package->ProductID()) : nullptr, true);
        TrackPopup("load", "");
    }
    co_await UIScreen::PushRoutine(info);
}

void HomeOffersPopupController::PostPush()
{
    UIScreen::PostPush();
    if (!confirmModalOpen) UIScreen::Back(); // no offer, or another one is up
}

// ---- Showing

void HomeOffersPopupController::Show(
    OfferConfirmCallback confirmed, const Ptr<OffersData>& offer, const Ptr<ZQXIAPProduct>& product, bool setInteracted)
{
    if (!offer || IsAnyUp()) return;
    confirmModalOpen = IsAnyUp() = true;
    callback = std::move(confirmed);
    offersData = offer;
    iapProduct = product;
    if (setInteracted) OffersDataManager::Instance().OfferInteracted(*offer);
    Switch(ScreenMainRoot, true);
    SetupPrizeLabel();
    SetupOfferRewards();
    ShowStock();
    const int64_t left = offer->GetSecondsOnOffer();
    m_countdown = left > 0 ? Countdown::Until(TFUtils::EpochTime() + left, Countdown::Source::ServerClock) : Countdown();
    ShowTimer();
    if (currentOffer) currentOffer->StartCooldown();
    UpdateButtonBuy();
}

void HomeOffersPopupController::Hide()
{
    if (!std::exchange(confirmModalOpen, false)) return;
    IsAnyUp() = false;
    Switch(ScreenMainRoot, false);
    Empty(mItemsContainer);
}

// After an offer of subscriptions the player is asked again.
void HomeOffersPopupController::OnFocus()
{
    UIScreen::OnFocus();
    if (std::exchange(m_isAside, false)) Show(DataToReOpenOfferDetailPopup());
}

void HomeOffersPopupController::UpdateButtonBuy()
{
    const bool isAllowed = !offersData || offersData->IsPassSubsAndVipRequirement();
    Switch(objButtonBuy, isAllowed);
    Switch(objButtonActiveVip, !isAllowed);
    Switch(txtVipRequirement, !isAllowed);
    if (isAllowed) return;
    Write(
        txtVipRequirement, offersData->IsPassSubsRequirement()
                               ? ZQXLocalization::Fill("!!R54_OFFER_LEVEL_REQUIREMENT", offersData->VipReq)
                               : ZQXLocalization::Fill("!!R54_OFFER_PASS_REQUIREMENT", OfferRequirement::NameOfMissingGroup(*offersData)));
}

void HomeOffersPopupController::ShakeButtonBuy() { PlayTween(mTweenShakeBuyBtn); }
int HomeOffersPopupController::GetStoreConfirmModalLayer() { return rootCanvas() ? rootCanvas()->GetSortingOrder() : -1; }

// ---- Its end

void HomeOffersPopupController::ShowTimer()
{
    Switch(objTime, m_countdown.IsSet());
    if (m_countdown.IsSet())
        Write(txtTime,
            ZQXLocalization::Get("!!R54_OFFER_TIMER_TEXT") + " " + PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
}

void HomeOffersPopupController::OnFrame()
{
    if (!confirmModalOpen || !m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    ShowTimer();
    if (m_countdown.IsOver()) OnClickOffersClose();
}

// ---- Buying

void HomeOffersPopupController::Decide(bool confirmed)
{
    const OfferConfirmCallback decided = callback; // it may replace this one
    decided(confirmed, offersData);
}

void HomeOffersPopupController::OnClickOffersBuy()
{
    if (!confirmModalOpen) return;
    if (!offersData->IsPassSubsRequirement()) return OnClickOfferSubscribe();
    if (!offersData->IsPassVipRequirement()) {
        const LKPlayerData& player = PlayerInfoScript::Player();
        if (player.vipLevel() >= offersData->VipReq && player.isVIPActive()) return;
        Decide(false);
        Hide();
        return UIManager::Instance()->QueuePush("frontEnd_vip_info_popup",
            New<ScreenInfo>(ScreenInfo{{"data_to_reopen_offer_detail_popup", DataToReOpenOfferDetailPopup()},
                {"vip_level", offersData->VipReq}, {"current_offer", currentOffer}}),
            /*showOnTop=*/true);
    }
    if (offersData->OfferType != OfferTypeEnum::AlternativeCurrency && !offersData->IsFreeOffer()) return BuyForMoney();
    Hide();
    ProposalReports::Offer(*offersData, ProposalActionType::accept, -1);
    Decide(true);
    AfterPurchase();
}

void HomeOffersPopupController::BuyForMoney()
{
    if (!iapProduct) {
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offersData->hardCurrencyPackageID);
        const bool asks = package && LKIAPManager::Instance()->GetAllProductData();
        iapProduct = asks ? LKIAPManager::GetProductDetail(package->ProductID()) : nullptr;
        if (!iapProduct) OfferRequirement::TellThereAreNoProducts();
        return;
    }
    Hide();
    // The popup has gone when the answer comes.
    CheckStock(offersData->ID, [decided = callback, offer = offersData](bool isInStock) {
        if (!isInStock) return;
        ProposalReports::Offer(*offer, ProposalActionType::accept, -1);
        decided(true, offer);
    });
    AfterPurchase();
}

void HomeOffersPopupController::AfterPurchase()
{
    isTriggerPoint = OffersTriggerPointDataManager::SurfaceAfterPurchase(offersData->ID, "Home") || isTriggerPoint;
    TrackPopup("tap", "purchase_button");
    OnClickClose();
}

void HomeOffersPopupController::OnClickOfferSubscribe()
{
    PlayerInfoScript::Player().isShownOfferDetailPopup = true;
    m_isAside = true;
    Hide();
    const std::string lacking = offersData->GetSubsNotPass();
    const std::string group = lacking.empty() ? PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting(false) : lacking;
    SubscriptionOfferDetailController_r32::Open(group, /*showOnTop=*/true);
}

// ---- Leaving

static void ForgetOffersOfHome()
{
    PlayerInfoScript::State().listNormalOffers.clear();
    PlayerInfoScript::State().listNameTriggerPoint.clear();
}

void HomeOffersPopupController::OnClickOffersClose()
{
    if (confirmModalOpen) {
        Hide();
        Decide(false);
        PaymentFunnel::SetStep(PaymentFunnel::Step::CloseOfferDetailPopup, offersData);
        ProposalReports::Offer(*offersData, ProposalActionType::decline, -1);
        ForgetOffersOfHome();
    }
    UIScreen::Back();
}

void HomeOffersPopupController::OnClickClose()
{
    for (const Ref<SceneObject>& effect : vfxOffers) Switch(effect, false);
    if (!isTriggerPoint) ForgetOffersOfHome();
    Hide();
    StartRoutine(CloseWhenOnTop(this)); // the purchase may have opened what is missing for it
}

void HomeOffersPopupController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onPurchaseCredited, &HomeOffersPopupController::OnPurchaseCredited);
}
void HomeOffersPopupController::OnDisabled() { Hide(); }

// ---- Reports

void HomeOffersPopupController::OnPurchaseCredited(const std::string& package, const std::string& offer, const std::string& transaction)
{
    ProposalReports::Credited(package, offer, transaction, -1);
}

void HomeOffersPopupController::TrackPopup(const char* interaction, const char* object) const
{
    LKAnalyticsManager::TrackUI({.screenId = "Pop_Offers",
                                    .screenName = "PopupOffers_Home",
                                    .screenType = "pop-up",
                                    .category = "homepage",
                                    .subCategory = PlayerInfoScript::State().TriggerPointId,
                                    .interactionType = interaction,
                                    .interactionObject = object,
                                    .screenContent = offersData ? offersData->ID : "",
                                    .flowName = "offer_pop_up"},
        true);
}
