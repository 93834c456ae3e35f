#include "store/vip/offer/SubscriptionPrizeButton.h"

#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/purchase/StoreData.h"
#include "store/vip/PlayerSubsData.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubscriptionPrizeButton)
{
    FIELDS(introductoryPriceRibbon, buttonImg, usualColor, subscribedColor, prizeLbl, prizeSmallLbl, subscribedLbl, freeTrialRibbon,
        prizeOffRibbon)
    BUTTONS(OnClick)
}

std::string SubscriptionPrizeButton::Populate(Callback<SubscriptionPrizeButton&> onClick, const PlayerSubsData& record,
    const Ptr<StoreData>& pack, const Ptr<ZQXIAPProduct>& product, const Look& look)
{
    mOnClick = std::move(onClick);
    billingPeriod = pack->BillingPeriod;
    const std::string price = pack->GetSubsShortPrice(product, /*introductory=*/false);
    const bool isIntroductory = record.IsFirstTimeSubscriber() && look.mayBeFirstTime && pack->HasIntroductory;
    Write(prizeLbl, pack->GetSubsButtonText(product, isIntroductory));
    Write(prizeSmallLbl, isIntroductory ? price : "");
    Switch(prizeSmallLbl, isIntroductory);
    Switch(freeTrialRibbon, isIntroductory && pack->IsFreeTrialPack());
    Switch(
        prizeOffRibbon, isIntroductory && !pack->IsFreeTrialPack() && look.showsPriceOff && pack->BillingPeriod == BILLING_PERIOD::Monthly);
    Switch(introductoryPriceRibbon, false);
    ShowSubscribed(look.isSubscribed);
    return price;
}

void SubscriptionPrizeButton::ShowSubscribed(bool isSubscribed)
{
    Switch(subscribedLbl, isSubscribed);
    if (buttonImg) buttonImg->SetColor(isSubscribed ? subscribedColor : usualColor);
}
bool SubscriptionPrizeButton::IsSubscribed() const { return subscribedLbl && subscribedLbl->IsActive(); }

void SubscriptionPrizeButton::OnClick() { mOnClick(*this); }

std::string SubscriptionPrizeButton::LegalText(const List<std::string>& prices)
{
    switch (prices.size()) {
    case 1: return ZQXLocalization::Fill("!!R32_PRIVACY_POLICY", prices[0]);
    case 2: return ZQXLocalization::Fill("!!R32_PRIVACY_POLICY_2", prices[0], prices[1]);
    case 3: return ZQXLocalization::Fill("!!R32_PRIVACY_POLICY_3", prices[0], prices[1], prices[2]);
    default: return "";
    }
}
