#include "store/screen/StoreStackController.h"

#include "analytics/LKAdsManager.h"
#include "analytics/LKAnalyticsManager.h"
#include "analytics/PaymentFunnel.h"
#include "analytics/ProposalContext.h"
#include "app/assets/ZQXMusicController.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MenuType.h"
#include "engine/ui/Canvas.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreLoader.h"
#include "store/screen/StoreMain.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"

DESCRIBE(StoreStackController) { TEMPLATE("Prefabs/frontEnd_store"); }
static const ScreenFacts s_facts("frontEnd_store", {.menus = {MenuType::Store}, .waitsFor = ScreenData::Offers});

static void SetLocation() { LKAnalyticsManager::location = NameOf(ProposalLocationType::store); }
static Ref<StoreMain> Store() { return StoreLoader::Instance() ? StoreLoader::Instance()->StoreMain() : nullptr; }

Ref<Canvas> StoreStackController::GetRootCanvas() { return Store() ? Store()->thisCanvas : nullptr; }

Routine StoreStackController::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ref<StoreMain> store = Store();
    if (!store) co_return;
    if (info && info->KeyExists("tab"))
        store->SetPendingTab(Parse(info->TryGet<std::string>("tab"), StoreMain::TabType::Offers, EnumText::AnyCase));
    store->SetTarget(
        info ? info->TryGet<std::string>("TargetRewardCurrency") : "", info ? info->TryGet<std::string>("TargetCostCurrency") : "");
    const bool skipsIntro = info && info->TryGet<bool>("IsSkipPlayIntroTween");
    IntroTween = skipsIntro ? nullptr : store->RootShowTween;
    OutroTween = store->RootHideTween;
    StoreLoader::Instance()->goStoreFromDeeplink = info && info->TryGet<bool>("isFromLink");
    store->GetComponent<MenuBaseScript>()->Show();
    SetLocation();
    if (info && info->KeyExists("offerwall")) {
        LKAdsManager::Instance()->ShowOfferWall("store");
        if (const Ref<ZQXMusicController> music = ZQXMusicController::Instance()) music->StopMusic();
    }
    if (const std::string id = info ? info->TryGet<std::string>("show") : ""; !id.empty())
        store->StartRoutine(store->ShowInStore(id, /*opens=*/!info->TryGet<bool>("isOnlyShown")));
    co_await UIScreen::PushRoutine(std::move(info));
}

void StoreStackController::OnFocus()
{
    if (const Ref<StoreMain> store = Store()) {
        store->GetComponent<MenuBaseScript>()->Show();
        store->OnFocusManually();
    }
    SetLocation();
    UIScreen::OnFocus();
}

Routine StoreStackController::PopRoutine()
{
    PaymentFunnel::SetStep(PaymentFunnel::Step::ExitStore);
    if (const Ref<StoreMain> store = Store()) {
        store->LeaveScreen();
        store->GetComponent<MenuBaseScript>()->ForceHide();
    }
    co_await UIScreen::PopRoutine();
}

void StoreStackController::CloseScreen()
{
    if (const Ref<StoreMain> store = Store()) store->SendOfferSeendAndNewOfferClicked();
    UIScreen::CloseScreen();
}

void StoreStackController::Home()
{
    if (const Ref<StoreMain> store = Store()) store->SendOfferSeendAndNewOfferClicked();
    if (!BottomMenuController::IsHeldInBossLobby()) UIScreen::Home();
}

static Ref<StoreConfirmModals> Question()
{
    const Ref<StoreConfirmModals> question = StoreConfirmModals::HasInstance() ? StoreConfirmModals::Instance() : nullptr;
    return question && question->confirmModalOpen ? question : nullptr;
}
void StoreStackController::HideOnPushSubscriptionScreen()
{
    if (const Ref<StoreConfirmModals> question = Question()) question->HideOnPushSubscriptionScreen();
}
void StoreStackController::ShowOnCloseSubscriptionScreen()
{
    if (const Ref<StoreConfirmModals> question = Question()) question->ShowOnCloseSubscriptionScreen();
}
