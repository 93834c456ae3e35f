#pragma once
#include "store/offers/ActiveOfferInfo.h"
#include "store/screen/shortage/NeededPurchase.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/UIScreen.h"

class CanvasGroup;

// What the popups share that sell exactly what is missing: the tap on an offer, the question, the purchase. What a purchase must bring,
// and what happens then, they say in `need`.
class ShortagePopup : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(ShortagePopup, UIScreen)
public:
    void CloseScreen() override;
    void OpenStore();
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;

    void OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer);
    void OfferConfirmOfferModalCallback(bool confirmed, const Ptr<OffersData>& offer);

    Ref<CanvasGroup> mRootCanvasGroup;

protected:
    // The offer's own price is missing, too.
    virtual void ProcessNotEnoughCurrencyToAnPurchaseOffer(const Ptr<OffersData>& offer) = 0;
    virtual void OnBought(bool success);  // closes
    virtual void StepAside(bool aside) {} // for the question

    Ptr<NeededPurchase> need;
};
