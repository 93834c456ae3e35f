#include "store/vip/MemberOfferPopup.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "engine/ui/CanvasGroup.h"
#include "store/screen/OfferRequirement.h"
#include "store/StoreEvents.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MemberOfferPopup) { OPTIONAL_FIELDS(mRootCanvasGroup) }

void MemberOfferPopup::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::didFinishSubVipAnimation, &MemberOfferPopup::DidFinishSubVipAnimation);
}
void MemberOfferPopup::DidFinishSubVipAnimation() { StartRoutine(CloseWhenOnTop(this)); }

void MemberOfferPopup::HideOnPushSubscriptionScreen() { SteppingAside::Hide(mRootCanvasGroup); }
void MemberOfferPopup::ShowOnCloseSubscriptionScreen() { SteppingAside::Show(mRootCanvasGroup); }
