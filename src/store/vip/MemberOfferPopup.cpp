#include "store/vip/MemberOfferPopup.h"

#include "core/OptionalFields.h"
#include "engine/ui/CanvasGroup.h"
#include "store/StoreEvents.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MemberOfferPopup) { OPTIONAL_FIELDS(mRootCanvasGroup) }

void MemberOfferPopup::OnEnabled()
{
    ICMultiplayerEvent::didFinishSubVipAnimation += Bind(this, &MemberOfferPopup::DidFinishSubVipAnimation);
}
void MemberOfferPopup::OnDisabled()
{
    ICMultiplayerEvent::didFinishSubVipAnimation -= Bind(this, &MemberOfferPopup::DidFinishSubVipAnimation);
}
void MemberOfferPopup::DidFinishSubVipAnimation() { StartRoutine(CloseWhenOnTop(this)); }

void MemberOfferPopup::SetShown(bool shown)
{
    if (!mRootCanvasGroup) return;
    mRootCanvasGroup->SetAlpha(shown);
    mRootCanvasGroup->SetCatchesTouches(shown);
}
void MemberOfferPopup::ShowOnCloseSubscriptionScreen() { StartRoutine(OnAfterCloseSubsScreen()); }
Routine MemberOfferPopup::OnAfterCloseSubsScreen()
{
    co_await Seconds(0.15);
    SetShown(true);
}
