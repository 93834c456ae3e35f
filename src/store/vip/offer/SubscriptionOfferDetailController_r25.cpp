#include "store/vip/offer/SubscriptionOfferDetailController_r25.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CampaignRequests.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/vip/MemberOfferPopup.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/room/VipObjectPopupController_r25.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubscriptionOfferDetailController_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_subscription_offer_detail");
    FIELDS(TitleText, XdayCapsText, freeTrialPanelText, RenewDescription, termText, FreeTrialObject, SubscriberObject, DidSubscribedObject,
        StarsContainer, StarPrefab, BronzeStarSprite, SilverStarSprite, GoldStarSprite)
    OPTIONAL_FIELDS(showcaseSuperstar, SuperstarPicture, TopDescriptionObject, TopDescriptionText)
    BUTTONS(OnClickSubscribe, OpenTermOfServiceURL, OpenPrivacyURL)
}
static const ScreenFacts s_facts(SubscriptionOfferDetailController_r25::prefabName, {.barWhenLeft = TitleBarStays::WhenScreenComes});

static const std::string& Group() { return MiscParams::Instance().DefaultSubsGroupID; }

Routine SubscriptionOfferDetailController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    if (const Ptr<StoreData> pack = PackToSell())
        LKIAPManager::Instance()->GetProductInfoWithCallback(
            pack->ProductID(), Bind(this, &SubscriptionOfferDetailController_r25::SetOfferPrice));
    if (info) {
        closeScreenCallback = info->TryGet<Callback<>>("closeCallback");
        const std::string title = info->TryGet<std::string>("title");
        if (!title.empty()) Write(TitleText, ZQXLocalization::Get(title));
        Switch(TopDescriptionObject, !title.empty());
    }
    ShowView();
    ShowSuperstar();
    co_await UIScreen::PushRoutine(info);
    InputLock::ForceUnlock();
}

Ptr<StoreData> SubscriptionOfferDetailController_r25::PackToSell()
{
    if (Ptr<StoreData> weekly = StoreDataManager::Instance().GetSubsStoreDataToPurchase(Group(), BILLING_PERIOD::Weekly)) return weekly;
    const Ptr<PlayerSubsData> record = PlayerInfoScript::Subscriptions().GetPlayerSubsData(Group());
    if (!record) return nullptr;
    const Ptr<StoreData> cheapest = record->SubsStoreDataWithLowestPrice();
    return cheapest ? cheapest : record->PackOnOffer();
}

// ---- What it shows

void SubscriptionOfferDetailController_r25::SetOfferPrice(const Ptr<ZQXIAPProduct>& product)
{
    if (!product) return;
    Write(freeTrialPanelText, ZQXLocalization::Fill("!!OFFERS_SUB1_SIGNUPPRIZE_DEFAULT_BODY", product->Price()));
    Write(RenewDescription, ZQXLocalization::Fill("!!OFFERS_SUB1_FOOTER_RETURNING_BODY", product->Price()));
    Write(termText, ZQXLocalization::Fill("!!SUBSCRIPTION_GUIDELINE", product->Price()));
}

void SubscriptionOfferDetailController_r25::ShowView()
{
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    const bool isFirst = subscriptions.IsFirstTimeSubscriber(Group());
    Switch(FreeTrialObject, isFirst);
    Switch(DidSubscribedObject, !isFirst && subscriptions.HaveAnyGroupIsSubscriber());
    Switch(SubscriberObject, !isFirst && !subscriptions.HaveAnyGroupIsSubscriber());
    Write(XdayCapsText, ZQXLocalization::Get("!!STICKER_7DAYS_ALLCAPS"));
}

void SubscriptionOfferDetailController_r25::ShowSuperstar()
{
    Empty(StarsContainer);
    Ptr<WrestlerItem> superstar = PlayerInfoScript::Subscriptions().GetCurrentJQVSWrestler();
    if (!superstar && !showcaseSuperstar.empty()) superstar = New<WrestlerItem>(showcaseSuperstar, 0);
    if (!superstar || !superstar->Form) return;
    if (SuperstarPicture) ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar->Form->PortraitTextureBig(), SuperstarPicture);
    const WrestlerTier tier = superstar->Form->Tier();
    for (int i = 0; i < superstar->Form->Rarity(); ++i) {
        const Ref<SceneObject> star = Instantiate(StarPrefab, StarsContainer);
        star->SetActive(true);
        star->GetComponent<Image>()->SetSprite(tier == WrestlerTier::Gold     ? GoldStarSprite
                                               : tier == WrestlerTier::Silver ? SilverStarSprite
                                                                              : BronzeStarSprite);
    }
}

void SubscriptionOfferDetailController_r25::OpenTermOfServiceURL() { ShowWebPage(GameConstants::TermsOfServiceUrl()); }
void SubscriptionOfferDetailController_r25::OpenPrivacyURL() { ShowWebPage(GameConstants::PrivacyUrl()); }

// ---- Buying

void SubscriptionOfferDetailController_r25::OnClickSubscribe()
{
    const Ptr<StoreData> pack = PackToSell();
    if (!pack) return;
    const auto onComplete = Bind(this, &SubscriptionOfferDetailController_r25::onOfferPurchaseComplete);
    LKIAPManager::Instance()->onPurchaseRequestComplete -= onComplete; // of an earlier try
    LKIAPManager::Instance()->onPurchaseRequestComplete += onComplete;
    VipObjectPopupController_r25::CloseIfOpen();
    LKIAPManager::Instance()->PurchaseSubscription(Group(), pack->BillingPeriod);
}

void SubscriptionOfferDetailController_r25::OnDisabled()
{
    if (LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &SubscriptionOfferDetailController_r25::onOfferPurchaseComplete);
}

void SubscriptionOfferDetailController_r25::onOfferPurchaseComplete(PurchaseResult result)
{
    if (result == PurchaseResult::Succeeded) Multiplayer::GetPVEProgress()->Execute();
    if (const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>()) hub->PopulateWrestlerStats();
    waitCoroutine.Stop();
    waitCoroutine = StartRoutine(CloseWhenOnTop(this));
}
