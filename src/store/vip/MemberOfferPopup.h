#pragma once
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/CloseWhenOnTop.h"

class CanvasGroup;

// A popup that tells what members have. It steps aside while an offer of subscriptions covers it, and closes once a purchase has been
// celebrated: what was missing may be there now.
class MemberOfferPopup : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(MemberOfferPopup, UIScreen)
public:
    void Setup() override {}
    void OnEnabled() override;
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;

protected:
    virtual void DidFinishSubVipAnimation();

private:
    Ref<CanvasGroup> mRootCanvasGroup; // of the template
};
