#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"

#include "analytics/PaymentFunnel.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CampaignRequests.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/StoreEvents.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "store/vip/offer/SubscriptionPrizeButton.h"
#include "store/vip/offer/UISubsPrivilegeContent.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/room/VipObjectPopupController_r25.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "store/vip/room/VipRoomPopupTileController.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubscriptionOfferDetailController_r32)
{
    TEMPLATE("Prefabs/frontEnd_subs_offer_details_r32");
    FIELDS(TitleText, mTitleFreeTrialLbl, mDescFreeTrialLbl, mRejoinExplainationLbl, mPermanentDescLbl, mPrivacyDesc, mIconMainImg,
        mSignupPrizeImg, mPremiumContentsLbl, FreeTrialObject, SubscriberObject, DidSubscribedObject)
    FIELDS(mPrizeButtonsParent, mPrivilegeContentsContainer, mSubscribedEffect, mSubsPrizeBtns, mPrivilegeContentPrefab, mSubscribedAudio)
}
static const ScreenFacts s_facts(SubscriptionOfferDetailController_r32::prefabName, {.barWhenLeft = TitleBarStays::WhenScreenComes});

void SubscriptionOfferDetailController_r32::Open(const std::string& groupId, bool showOnTop)
{
    UIManager::Instance()->QueuePush(prefabName, New<ScreenInfo>(ScreenInfo{{"sub_group_id", groupId}}), showOnTop);
}

void SubscriptionOfferDetailController_r32::OpenForVault()
{
    const std::string group = PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting(/*getForQZVault=*/true);
    if (group.empty())
        UIManager::Instance()->QueuePush("frontEnd_store", New<ScreenInfo>(ScreenInfo{{"tab", std::string("Subscription")}}));
    else Open(group);
}

void SubscriptionOfferDetailController_r32::OnCreated()
{
    UIScreen::OnCreated();
    ICMultiplayerEvent::onSubscriptionVerify += Bind(this, &SubscriptionOfferDetailController_r32::OnSubscriptionChange);
    LKIAPManager::Instance()->onReceivedProductData += Bind(this, &SubscriptionOfferDetailController_r32::OnProducts);
}

void SubscriptionOfferDetailController_r32::OnDestroyed()
{
    ICMultiplayerEvent::onSubscriptionVerify -= Bind(this, &SubscriptionOfferDetailController_r32::OnSubscriptionChange);
    if (LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &SubscriptionOfferDetailController_r32::OnProducts);
    if (PlayerInfoScript::HasInstance()) PlayerInfoScript::Player().isShownOfferDetailPopup = false;
    UIScreen::OnDestroyed();
}

// ---- Coming and going. What lies below steps aside meanwhile.

template <class Call>
static void TellScreensBelow(const UIScreen& self, Call call)
{
    for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens())
        if (auto* below = screen && screen.get() != &self ? dynamic_cast<IScreenUnderSubscriptionScreen*>(screen.get()) : nullptr)
            call(*below);
}

Routine SubscriptionOfferDetailController_r32::PushRoutine(Ptr<ScreenInfo> info)
{
    PaymentFunnel::SetCategory(PaymentFunnel::Category::Subscription);
    mIsLeaving = false;
    TellScreensBelow(*this, [](IScreenUnderSubscriptionScreen& screen) { screen.HideOnPushSubscriptionScreen(); });
    mDataToReopenOfferDetailPopup = info ? info->TryGet<Any>("data_to_reopen_offer_detail_popup") : Any();
    mPurchaseAction = info ? info->TryGet<Callback<bool>>("purchase_action") : nullptr;
    mSubsGroupID = info ? info->TryGet<std::string>("sub_group_id") : "";
    mPlayerSubsData = PlayerInfoScript::Subscriptions().GetPlayerSubsData(mSubsGroupID);
    Switch(FreeTrialObject, false);
    Switch(SubscriberObject, false);
    Switch(DidSubscribedObject, false);
    if (mPlayerSubsData) {
        mPlayerSubsData->SetIsNewStatus(false);
        mIsGettingProductsData = true;
        const List<std::string> products = StoreDataManager::Instance().GetAllSubsProductIDs(mSubsGroupID);
        if (products.empty() || !LKIAPManager::Instance()->GetAllProductData(products)) OnProducts({}, "");
    }
    co_await UIScreen::PushRoutine(info);
    InputLock::ForceUnlock();
}

void SubscriptionOfferDetailController_r32::OnFocus()
{
    UIScreen::OnFocus();
    if (!PlayerInfoScript::State().ActiveTutorialState) return;
    if (const Ref<VipRoomPopupController> room = FindOnStack<VipRoomPopupController>(); room && room->GetCurrentRoomTile())
        room->GetCurrentRoomTile()->SetActiveButtonLeftRightOnTutorial(true);
    CloseScreen(); // it would lie over what is taught
}

void SubscriptionOfferDetailController_r32::CloseScreen()
{
    using Step = PaymentFunnel::Step;
    PaymentFunnel::SetStep(mDataToReopenOfferDetailPopup ? Step::CloseSubsPopupNotEnd : Step::CloseSubsPopup);
    UIScreen::CloseScreen();
}

Routine SubscriptionOfferDetailController_r32::PopRoutine()
{
    TellScreensBelow(*this, [](IScreenUnderSubscriptionScreen& screen) { screen.ShowOnCloseSubscriptionScreen(); });
    const Any question = std::exchange(mDataToReopenOfferDetailPopup, Any());
    mIsLeaving = true; // what is still to be celebrated waits for nothing any more
    RunActions();
    co_await UIScreen::PopRoutine();
    if (question) StoreConfirmModals::Instance()->Show(question.Get<StoreConfirmModals::Question>());
}

// ---- What it offers

void SubscriptionOfferDetailController_r32::OnProducts(const List<Ptr<ZQXIAPProduct>>&, const std::string&)
{
    if (!std::exchange(mIsGettingProductsData, false)) return;
    if (const Ptr<SubscriptionGroupData> group = mPlayerSubsData->SubsGroup()) {
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTextureMain, mIconMainImg);
        group->SetPremiumContents(mPremiumContentsLbl);
        UISubsPrivilegeContent::FillList(mPrivilegeContentsContainer, mPrivilegeContentPrefab, *group);
        Write(TitleText, ZQXLocalization::Get(group->Name));
    }
    ShowButtons();
    ShowView();
}

static bool MayUseTrial(const PlayerSubsData& record, const Ptr<StoreData>& pack)
{
    if (pack && !pack->HasIntroductory) return false;
    return pack && pack->IsFreeTrialPack() ? PlayerInfoScript::Subscriptions().IsAbleToUseFreeTrial() : record.IsFirstTimeSubscriber();
}

void SubscriptionOfferDetailController_r32::ShowButtons()
{
    const PlayerSubsData& record = *mPlayerSubsData;
    const Ptr<StoreData> current = record.PackOnOffer();
    const List<Ptr<StoreData>> packs = record.PacksToShow(current);
    const bool mayUseTrial = MayUseTrial(record, current);
    List<std::string> prices;
    bool hasMonth = false;
    for (int i = 0; i < mSubsPrizeBtns.Count(); ++i) {
        SubscriptionPrizeButton& button = *mSubsPrizeBtns[size_t(i)];
        button.GetObject().SetActive(i < packs.Count());
        if (i >= packs.Count()) continue;
        const Ptr<StoreData>& pack = packs[size_t(i)];
        const SubscriptionPrizeButton::Look look = {.isSubscribed = record.IsSubscriber() && pack->BillingPeriod == current->BillingPeriod,
            .showsPriceOff = !hasMonth,
            .mayBeFirstTime = mayUseTrial};
        prices.Add(button.Populate(Bind(this, &SubscriptionOfferDetailController_r32::OnClickSubscribe), record, pack,
            LKIAPManager::GetProductDetail(pack->ProductID()), look));
        hasMonth = hasMonth || pack->BillingPeriod == BILLING_PERIOD::Monthly;
        const bool isLast = i + 1 == std::min(packs.Count(), mSubsPrizeBtns.Count());
        Switch(button.introductoryPriceRibbon,
            isLast && record.IsFirstTimeSubscriber() && pack->HasIntroductory && pack->IntroductoryPrice >= 1);
    }
    Write(mPrivacyDesc, SubscriptionPrizeButton::LegalText(prices));
    OpenPayments::Follow(this, &SubscriptionOfferDetailController_r32::ShowButtons);
}

// What a member reads below his welcome.
static std::string PaidTime(const PlayerSubsData& record)
{
    if (!record.IsSubscriber()) return "";
    if (record.IsPermanentGroup()) return ZQXLocalization::Get("!!R32_SUBS_PERMANENT_DESC");
    const int64_t left = int64_t(record.SubscriptionEndTimeInStore()) - TFUtils::EpochTimeUint();
    return left > 0 ? ZQXLocalization::Fill("!!SUBS_TIME_LEFT", PlayerInfoScript::BuildSeasonDaysString(left)) : "";
}

void SubscriptionOfferDetailController_r32::ShowView()
{
    const PlayerSubsData& record = *mPlayerSubsData;
    const Ptr<SubscriptionGroupData> group = record.SubsGroup();
    const Ptr<StoreData> current = record.PackOnOffer();
    const bool isFirst = record.IsFirstTimeSubscriber(), isPermanent = record.IsSubscriber() && record.IsPermanentGroup();
    Switch(SubscriberObject, !isFirst && !record.IsSubscriber());
    Switch(DidSubscribedObject, record.IsSubscriber());
    Switch(FreeTrialObject, isFirst && current);
    Switch(mPrizeButtonsParent, !isPermanent);
    Write(mPermanentDescLbl, PaidTime(record));
    if (group && !group->RejoinExplainationText.empty()) Write(mRejoinExplainationLbl, ZQXLocalization::Get(group->RejoinExplainationText));
    if (!isFirst || !current) return;
    if (group) ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTextureSignUp, mSignupPrizeImg);
    const bool mayUseTrial = MayUseTrial(record, current);
    const Ptr<ZQXIAPProduct> product = LKIAPManager::GetProductDetail(current->ProductID());
    Write(mTitleFreeTrialLbl, current->GetSubsTitleForFirstTimeTrial(product, mayUseTrial));
    const std::string key = !mayUseTrial                 ? "!!R32_SUBS_ANDROID_CONTENT_NO_FREE_TRIAL_" + ToUpper(mSubsGroupID)
                            : current->IsFreeTrialPack() ? "!!R32_SUBS_TRIAL_SUBTEXT"
                                                         : "!!R32_SUBS_INTRO_SUBTEXT";
    Write(mDescFreeTrialLbl, ZQXLocalization::Fill(key, current->GetSubsShortPrice(product, false)));
}

// ---- Buying

void SubscriptionOfferDetailController_r32::OnClickSubscribe(SubscriptionPrizeButton& button)
{
    const Ptr<StoreData> current = mPlayerSubsData->PackOnOffer();
    if (!current) return;
    if (mPlayerSubsData->IsSubscriber() && current->BillingPeriod == button.billingPeriod) return Toast("!!R32_SUBS_ALREADY_SUBSCRIBE");
    VipObjectPopupController_r25::CloseIfOpen();
    LKIAPManager::Instance()->PurchaseSubscription(mSubsGroupID, button.billingPeriod);
}

void SubscriptionOfferDetailController_r32::OnSubscriptionChange(bool)
{
    if (!mPlayerSubsData || mIsGettingProductsData || mIsPlayingUIChange) return;
    const bool isSubscriber = mPlayerSubsData->IsSubscriber();
    if (!isSubscriber && mPlayerSubsData->IsFirstTimeSubscriber()) return;
    if (isSubscriber) {
        Multiplayer::GetPVEProgress()->Execute(); // with the tours that are open now
        StartRoutine(ShowPurchased());
    } else {
        ShowButtons();
        ShowView();
    }
    mPurchaseAction(isSubscriber);
}

// The button that was pressed lights up, then shows that the player has it.
Routine SubscriptionOfferDetailController_r32::ShowPurchased()
{
    mIsPlayingUIChange = true;
    co_await Seconds(0.1f);
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->UpdateOffers();
    const Ptr<StoreData> current = mPlayerSubsData->CurrentSubsStoreData();
    const auto isOwn = [&](const Ref<SubscriptionPrizeButton>& button) {
        return button->GetObject().IsActive() && current && button->billingPeriod == current->BillingPeriod;
    };
    const Ref<SubscriptionPrizeButton> pressed = mSubsPrizeBtns.Find(isOwn);
    if (pressed && !pressed->IsSubscribed()) {
        co_await Seconds(0.2f);
        mSubscribedEffect->SetParent(&pressed->GetObject());
        mSubscribedEffect->SetActive(true);
        co_await Seconds(0.9f);
        mSubscribedEffect->SetActive(false);
        PlaySound(mSubscribedAudio);
    }
    ShowButtons();
    ShowView();
    if (!mActions.empty()) co_await Seconds(0.3f);
    mIsPlayingUIChange = false;
    RunActions();
}

// ---- Celebrations

void SubscriptionOfferDetailController_r32::SetActionPushScreenRewardReveal_R25(Callback<> action)
{
    mActions.Add(std::move(action));
    if (!mIsPlayingUIChange || mIsLeaving) RunActions();
}

void SubscriptionOfferDetailController_r32::RunActions()
{
    for (const Callback<>& action : std::exchange(mActions, {})) action();
}
