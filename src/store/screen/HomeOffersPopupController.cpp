#include "store/screen/HomeOffersPopupController.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "store/offers/OffersData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreMain.h"
#include "ui/stack/ScreenFacts.h"

DESCRIBE(HomeOffersPopupController) { TEMPLATE("Prefabs/frontEnd_offers_home_screen_r53"); }
static const ScreenFacts s_facts("frontEnd_offers_home_screen_r53", {.barWhenLeft = TitleBarStays::WhenScreenComes});

Routine HomeOffersPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_info = info;
    if (info && info->KeyExists("trigger_point")) PlayerInfoScript::State().TriggerPointId = info->Get<std::string>("trigger_point");
    co_await UIScreen::PushRoutine(info);
}

void HomeOffersPopupController::PostPush()
{
    UIScreen::PostPush();
    const Ptr<SidebarLinkData> link = m_info ? m_info->TryGet<Ptr<SidebarLinkData>>("currentOffer") : nullptr;
    const Ptr<OffersData> offer = link ? link->GetOffer() : nullptr;
    const Ref<StoreConfirmModals> question = StoreConfirmModals::Instance();
    if (!offer || !question || question->confirmModalOpen) return Back();
    const auto decided = [](HomeOffersPopupController& self, bool confirmed, const Ptr<OffersData>& wanted) {
        if (!confirmed) { // the next ones may come another day
            PlayerInfoScript::State().listNormalOffers.clear();
            PlayerInfoScript::State().listNameTriggerPoint.clear();
        }
        self.Back();
        StoreMain::OfferConfirmModalCallback(confirmed, wanted);
    };
    question->Show(Bind(this, decided), offer, nullptr, /*setInteracted=*/true);
}
