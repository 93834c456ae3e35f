#include "store/screen/OfferBox.h"

#include "analytics/PaymentFunnel.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/offers/OffersData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreMain.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/SubscriptionGroupData.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/ScrollTextObject.h"
#include "ui/ScreenReports.h"
#include "ui/TemplateParts.h"

DESCRIBE(OfferBox)
{
    FIELDS(rect, rootObj, background, eventNameTxt, newPriceTxt)
    OPTIONAL_FIELDS(timerCanvasGroup, mCurrencyIcon, timeTxt, oldPriceTxt)
    BUTTONS(OnClickOffer)
}

void OfferBox::Clear(Type shown)
{
    type = shown;
    sidebarLinkData = nullptr;
    offerData = nullptr;
    subscriptionData = nullptr;
    if (timerCanvasGroup) timerCanvasGroup->SetAlpha(0);
    Write(newPriceTxt, "");
    Switch(oldPriceTxt, false);
    Switch(mCurrencyIcon, false);
    Switch(rootObj, false);
}

void OfferBox::ShowBackground(const std::string& picture)
{
    constexpr float kHeight = 100;
    Switch(rootObj, true);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, background);
    rect->SetHeight(kHeight);
}

// ---- An offer

void OfferBox::Populate(const Ptr<SidebarLinkData>& link)
{
    Clear(Type::Offer);
    if (!link) return;
    sidebarLinkData = link;
    offerData = link->GetOffer();
    if (offerData) {
        const auto secondsLeft = offerData->GetTimeLeftInSec(); // 0: it has no end
        if (timerCanvasGroup) timerCanvasGroup->SetAlpha(secondsLeft > 0 ? 1 : 0);
        Write(timeTxt, PlayerInfoScript::BuildSeasonDaysString(secondsLeft));
        eventNameTxt->ResetText(offerData->Title());
        if (!offerData->AlternativeCostID.empty()) {
            const OffersData::Price price = offerData->GetOfferPrice(nullptr);
            Write(newPriceTxt, price.now);
            Write(oldPriceTxt, price.before);
            Switch(oldPriceTxt, !price.before.empty());
            CurrencyOrToken(offerData->AlternativeCostID).ShowIcon(mCurrencyIcon);
        } else if (const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offerData->hardCurrencyPackageID))
            LKIAPManager::Instance()->GetProductInfoWithCallback(package->ProductID(), Bind(this, &OfferBox::ProductInfoReadyCallback));
    }
    ShowBackground(link->IconTexture);
}

void OfferBox::ProductInfoReadyCallback(const Ptr<ZQXIAPProduct>& product)
{
    const Ptr<StoreData> package = offerData ? StoreDataManager::Instance().GetData(offerData->hardCurrencyPackageID) : nullptr;
    if (package && product && package->ProductID() != product->productId) return; // it shows another offer by now
    Write(newPriceTxt, product ? product->priceFormatted : "");
}

// ---- A subscription

void OfferBox::Populate(const Ptr<PlayerSubsData>& subscription)
{
    Clear(Type::VipOffer);
    if (!subscription) return;
    subscriptionData = subscription;
    const Ptr<SubscriptionGroupData> group = subscription->SubsGroup();
    LKIAPManager& store = *LKIAPManager::Instance();
    store.Init();
    store.onReceivedProductData -= Bind(this, &OfferBox::GetProductDataCallback); // the box is filled at each visit
    store.onReceivedProductData += Bind(this, &OfferBox::GetProductDataCallback);
    store.GetAllProductData(
        StoreDataManager::Instance().GetAllSubsProductIDs(subscription->SubscriptionGroupId), /*useLoadingVisual=*/false);
    eventNameTxt->ResetText(group ? ZQXLocalization::Get(group->Name) : "");
    const std::string picture = group ? group->HomeScreenSideBarBackground : "";
    ShowBackground(picture.empty() ? "UI/SidebarLinks/VIP_banner" : picture);
}

void OfferBox::GetProductDataCallback(const List<Ptr<ZQXIAPProduct>>& products, const std::string&)
{
    if (!subscriptionData) return;
    const Ptr<StoreData> package = subscriptionData->PackOnOffer();
    for (const Ptr<ZQXIAPProduct>& product : products)
        if (package && product->productId == package->ProductID()) Write(newPriceTxt, package->GetSubsButtonText(product, false));
}

void OfferBox::OnDestroyed()
{
    if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &OfferBox::GetProductDataCallback);
}

// ---- The tap

void OfferBox::OnClickOffer()
{
    if (InputLock::IsLocked() || TutorialController::IsTeaching() || !TutorialController::IsFTUEComplete()) return;
    if (type == Type::VipOffer && subscriptionData) {
        SubscriptionOfferDetailController_r32::Open(subscriptionData->SubscriptionGroupId);
    } else if (offerData) {
        PaymentFunnel::SetCategory(PaymentFunnel::Category::OfferIDHomeScreen, offerData);
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offerData->hardCurrencyPackageID);
        StoreConfirmModals::Instance()->Show(&StoreMain::OfferConfirmModalCallback, offerData,
            package ? LKIAPManager::GetProductDetail(package->ProductID()) : nullptr, /*setInteracted=*/true);
    }
    LKAnalyticsManager::TrackUserInterface("home_screen_offer");
}
