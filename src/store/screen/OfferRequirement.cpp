#include "store/screen/OfferRequirement.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Routine.h"
#include "engine/core/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "store/offers/OffersData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"

std::string OfferRequirement::NameOfMissingGroup(const OffersData& offer)
{
    const std::string id = offer.GetSubsNotPass();
    const Ptr<SubscriptionGroupData> group = SubscriptionGroupDataManager::Instance().GetData(id);
    return group ? ZQXLocalization::Get(group->Name) : id;
}

void OfferRequirement::ExplainMissingSubscription(const OffersData& offer, Callback<> subscribe)
{
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Fill("!!R37_OFFER_POPUP_NOT_MEET_SUBS_REQUIRE", ToUpper(NameOfMissingGroup(offer))),
        ZQXLocalization::Get("!!R37_OFFER_POPUP_NOT_MEET_SUBS_REQUIRE_DESC"), std::move(subscribe),
        ZQXLocalization::Get("!!R32_SUBSCRIPTIONS"), SimplePopupController::PopupPriority::Normal, /*ignoreBackButton=*/false,
        /*showClose=*/true);
}

void OfferRequirement::TellThereAreNoProducts() { Tell("!!PURCHASE_NO_PRODUCTS_TITLE", "!!PURCHASE_NO_PRODUCTS_BODY"); }

// ---- Under an offer of subscriptions

static void SetSeen(const Ref<CanvasGroup>& group, bool seen)
{
    if (!group) return;
    group->SetAlpha(seen ? 1 : 0);
    group->SetCatchesTouches(seen);
}

static Routine ComeBack(Ref<CanvasGroup> group)
{
    constexpr float kUntilItHasGone = 0.15f;
    co_await Seconds(kUntilItHasGone);
    SetSeen(group, true);
}

void SteppingAside::Hide(const Ref<CanvasGroup>& group) { SetSeen(group, false); }
void SteppingAside::Show(const Ref<CanvasGroup>& group)
{
    if (group) group->StartRoutine(ComeBack(group));
}
