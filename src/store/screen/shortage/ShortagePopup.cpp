#include "store/screen/shortage/ShortagePopup.h"

#include "analytics/PaymentFunnel.h"
#include "core/OptionalFields.h"
#include "engine/ui/CanvasGroup.h"
#include "store/purchase/LKIAPManager.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreStackController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ShortagePopup)
{
    OPTIONAL_FIELDS(mRootCanvasGroup)
    BUTTONS(OpenStore)
}

void ShortagePopup::OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer)
{
    if (!offer->offerData || offer->IsNested()) return;
    PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, offer->offerData);
    if (offer->offerData->IsCashOffer && offer->storeData) return need->Buy(*offer, Bind(this, &ShortagePopup::OnBought));
    StepAside(true);
    if (!offer->ShowConfirmModal()) return OfferConfirmOfferModalCallback(true, offer->offerData);
    StoreConfirmModals::Instance()->Show(Bind(this, &ShortagePopup::OfferConfirmOfferModalCallback), offer->offerData, offer->product);
}

void ShortagePopup::OfferConfirmOfferModalCallback(bool confirmed, const Ptr<OffersData>& offer)
{
    const bool isWanted = confirmed && offer && offer->IsPassSubsAndVipRequirement();
    const bool isAffordable = isWanted && offer->IsEnoughCurrency();
    const Ptr<ActiveOfferInfo> info = isAffordable ? ActiveOfferInfo::WithProduct(offer) : nullptr;
    if (isWanted && !isAffordable) ProcessNotEnoughCurrencyToAnPurchaseOffer(offer);
    if (!info) return StepAside(false);
    PaymentFunnel::ignoreStep = PaymentFunnel::Step::CloseNECPopup;
    need->Buy(*info, Bind(this, &ShortagePopup::OnBought));
}

void ShortagePopup::OnBought(bool) { UIScreen::Back(); }

void ShortagePopup::OpenStore()
{
    UIManager& stack = *UIManager::Instance();
    if (stack.TryGetScreen<StoreStackController>()) return stack.QueuePopToScreen<StoreStackController>();
    UIScreen::Back();
    stack.QueuePush("frontEnd_store", New<ScreenInfo>(ScreenInfo{{"tab", std::string("Offers")}}));
}

void ShortagePopup::HideOnPushSubscriptionScreen() { SteppingAside::Hide(mRootCanvasGroup); }
void ShortagePopup::ShowOnCloseSubscriptionScreen() { SteppingAside::Show(mRootCanvasGroup); }

void ShortagePopup::CloseScreen()
{
    PaymentFunnel::SetStep(PaymentFunnel::Step::CloseNECPopup);
    UIScreen::CloseScreen();
}
