#include "store/vip/SubscriptionWarningPopupController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/HomeVisit.h"
#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CampaignRequests.h"
#include "core/InputLock.h"
#include "data/MiscParams.h"
#include "engine/scene/Find.h"
#include "engine/system/Services.h"
#include "social/DeepLinkManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/vip/MemberOfferPopup.h"
#include "store/vip/offer/SubscriptionPrizeButton.h"
#include "store/vip/offer/UISubsPrivilegeContent.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/room/VipObjectPopupController_r25.h"
#include "store/vip/SubscriptionGroupData.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubscriptionWarningPopupController)
{
    TEMPLATE("Prefabs/frontEnd_vip_subscription_warning_popup");
    FIELDS(mMainTopImg, mPremiumContentsLbl, mPrivacyDesc, mPrivilegeContentsContainer, mPrivilegeContentPrefab)
    BUTTONS(OnClickSubscribe, OnClickedClose)
}
static const ScreenFacts s_facts(SubscriptionWarningPopupController::PREFAB_NAME, {.barWhenLeft = TitleBarStays::WhenScreenComes});

// The home holds back its other popups meanwhile.
static void SetDisplaying(bool isDisplaying)
{
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->isDisplayingWarningJQVSPopup = isDisplaying;
}

void SubscriptionWarningPopupController::CheckWarningPopup()
{
    if (MainMenuController::HasInstance() && MainMenuController::Instance()->isDisplayingWarningJQVSPopup) return;
    const LKPlayerData& player = PlayerInfoScript::Player();
    const bool isBusy = TutorialController::HasInstance() && (!TutorialController::IsFTUEComplete() || TutorialController::IsTeaching());
    const bool warns = !DeepLinkManager::IsJumping() && !isBusy && !player.HaveSubsOrVipActive() &&
                       PlayerInfoScript::Subscriptions().IsBeingNewSubscription;
    if (warns) {
        UIManager::Instance()->QueuePush(PREFAB_NAME, New<ScreenInfo>());
        HomeVisit::HasTold(PREFAB_NAME);
    }
    SetDisplaying(warns);
}

// The one that ended last; without any, the usual one.
Ptr<PlayerSubsData> SubscriptionWarningPopupController::LastRecord()
{
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    Ptr<PlayerSubsData> last;
    for (const Ptr<PlayerSubsData>& record : subscriptions.GetAllSubscriptionGroup())
        if (record->SubscriptionEndTime && (!last || record->SubscriptionEndTime >= last->SubscriptionEndTime)) last = record;
    return last ? last : subscriptions.GetPlayerSubsData(MiscParams::Instance().DefaultSubsGroupID);
}

Routine SubscriptionWarningPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    InputLock::ForceUnlock();
    if (info) closeScreenCallback = info->TryGet<Callback<>>("closeCallback");
    if (info && info->KeyExists("SetKeepUnderlyingScreen")) KeepUnderlyingScreen = info->Get<bool>("SetKeepUnderlyingScreen");
    mPlayerSubsData = LastRecord();
    if (mPlayerSubsData) {
        mPlayerSubsData->SetIsNewStatus(false);
        if (const Ptr<SubscriptionGroupData> group = mPlayerSubsData->SubsGroup()) {
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTextureMain, mMainTopImg);
            group->SetPremiumContents(mPremiumContentsLbl);
            UISubsPrivilegeContent::FillList(mPrivilegeContentsContainer, mPrivilegeContentPrefab, *group);
        }
        mStoreData = mPlayerSubsData->PackOnOffer();
        mIsGettingProductData = true;
        const List<std::string> products = StoreDataManager::Instance().GetAllSubsProductIDs(mPlayerSubsData->SubscriptionGroupId);
        if (products.empty() || !LKIAPManager::Instance()->GetAllProductData(products)) OnProducts({}, "");
    }
    co_await UIScreen::PushRoutine(info);
}

Routine SubscriptionWarningPopupController::PopRoutine()
{
    SetDisplaying(false);
    co_await UIScreen::PopRoutine();
}

void SubscriptionWarningPopupController::OnEnabled()
{
    LKIAPManager::Instance()->onReceivedProductData += Bind(this, &SubscriptionWarningPopupController::OnProducts);
}
void SubscriptionWarningPopupController::OnDisabled()
{
    if (!LKIAPManager::HasInstance()) return;
    LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &SubscriptionWarningPopupController::OnProducts);
    LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &SubscriptionWarningPopupController::onOfferPurchaseComplete);
}

void SubscriptionWarningPopupController::OnProducts(const List<Ptr<ZQXIAPProduct>>&, const std::string&)
{
    if (!std::exchange(mIsGettingProductData, false)) return;
    List<std::string> prices;
    for (const Ptr<StoreData>& pack : mPlayerSubsData->PacksToShow(mStoreData))
        prices.Add(pack->GetSubsShortPrice(LKIAPManager::GetProductDetail(pack->ProductID()), /*introductory=*/false));
    Write(mPrivacyDesc, SubscriptionPrizeButton::LegalText(prices));
}

void SubscriptionWarningPopupController::OnClickSubscribe()
{
    if (!mPlayerSubsData || !mStoreData) return;
    LKIAPManager& store = *LKIAPManager::Instance();
    store.onPurchaseRequestComplete -= Bind(this, &SubscriptionWarningPopupController::onOfferPurchaseComplete);
    store.onPurchaseRequestComplete += Bind(this, &SubscriptionWarningPopupController::onOfferPurchaseComplete);
    store.PurchaseSubscription(mPlayerSubsData->SubscriptionGroupId, mStoreData->BillingPeriod);
}

void SubscriptionWarningPopupController::onOfferPurchaseComplete(PurchaseResult result)
{
    LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &SubscriptionWarningPopupController::onOfferPurchaseComplete);
    if (result == PurchaseResult::Succeeded) Multiplayer::GetPVEProgress()->Execute(); // with the tours that are open now
    VipObjectPopupController_r25::CloseIfOpen();
    StartRoutine(CloseWhenOnTop(this));
}

void SubscriptionWarningPopupController::OnClickedClose()
{
    PlayerInfoScript::Subscriptions().IsBeingNewSubscription = false;
    PlayerInfoScript::Instance()->SaveLK();
    CloseScreen();
}

// ---- Superstars that only subscribers may use

void SubscriptionWarningPopupController::RemoveTrainerOfTrainee(const WrestlerItem& trainer, WrestlerItem& trainee)
{
    for (Ptr<Trainer>& place : trainee.Trainers)
        if (place && place->wrestlerID() == trainer.Form->ID) place = nullptr;
}

void SubscriptionWarningPopupController::RemoveJQVSFromTrainersOnClient()
{
    const List<Ptr<WrestlerItem>>& owned = PlayerInfoScript::Resources().Wrestlers;
    for (const Ptr<WrestlerItem>& lapsed : owned) {
        if (!lapsed->Form || !lapsed->Form->isJQVS() || lapsed->Form->CanBeAccessedByPlayer()) continue;
        List<Ptr<WrestlerItem>> trainees = lapsed->GetListTrainee();
        if (lapsed->traineeIds.empty())
            for (const Ptr<WrestlerItem>& other : owned)
                if (other->GetTrainerIDs().Contains(lapsed->Form->ID)) trainees.Add(other);
        for (const Ptr<WrestlerItem>& trainee : trainees) RemoveTrainerOfTrainee(*lapsed, *trainee);
        if (trainees.empty()) continue;
        lapsed->ForgetTrainees();
        for (const auto& page : FindEvery<RosterSuperstarTrainersController>(Inactive::Include)) page->ShowEntourage();
    }
}
