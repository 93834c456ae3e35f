#include "pvp/shop/VersusShopItemFullscreenController_R36.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "items/ItemEvents.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "net/Multiplayer.h"
#include "pvp/PVPHubController.h"
#include "pvp/shop/VersusShopBagItem_R36.h"
#include "pvp/shop/VersusShopItemTile_R36.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusRequests.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static std::string GetTitle() { return ZQXLocalization::Get("!!VERSUS_SHOP"); }

static const ScreenFacts s_facts("frontEnd_vs_shop_item_fullscreen_popup_r36", {.menusOnTop = {{MenuType::RBEEvent}}, .title = &GetTitle});

DESCRIBE(VersusShopItemFullscreenController_R36)
{
    TEMPLATE("Prefabs/frontEnd_vs_shop_item_fullscreen_popup_r36");
    FIELDS(objVersusShopItemContainer, versusShopItemTileTemplate, tooltipParent, txtHCResource, txtVSCResource, txtRefreshShopPrice,
        txtRefreshTimeRemain)
    OPTIONAL_FIELDS(tweenRefreshShop)
    BUTTONS(OnClickRefreshButton, OnClickVSCButton, OnClickHardCurrencyButton)
}

static int PriceOfRefresh() { return VersusConfigDataManager_R36::Instance().VersusShopManualRefreshBaseCost; }

Routine VersusShopItemFullscreenController_R36::PushRoutine(Ptr<ScreenInfo> info)
{
    Write(txtRefreshTimeRemain, "");
    Write(txtRefreshShopPrice, Grouped(PriceOfRefresh()));
    RefreshResources();
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetShopData());
    PVPHubController::Instance()->SaveShopRefreshTime();
    return UIScreen::PushRoutine(std::move(info));
}

void VersusShopItemFullscreenController_R36::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onGetShopDataSuccess, &VersusShopItemFullscreenController_R36::LoadShopUI);
    Follow(this, onRefreshShopSuccess, &VersusShopItemFullscreenController_R36::LoadShopUI);
    Follow(this, onRefreshShopFailure, &VersusShopItemFullscreenController_R36::OnRefreshShopFailure);
    Follow(this, onProcessInventoryUpdate, &VersusShopItemFullscreenController_R36::RefreshResources);
}

void VersusShopItemFullscreenController_R36::LoadShopUI(uint32_t refreshed, const Offers& offers)
{
    if (const uint32_t before = std::exchange(lastRefreshTime, refreshed); before > 0 && before != refreshed) PlayTween(tweenRefreshShop);
    Empty(objVersusShopItemContainer);
    for (const Ptr<VersusShopBagItem_R36>& offer : offers)
        if (VersusShopItemTile_R36::CanShow(*offer))
            Instantiate(versusShopItemTileTemplate, objVersusShopItemContainer)->GetComponent<VersusShopItemTile_R36>()->Populate(offer);
    RefreshResources();
    mRoutCountdownTimer.Stop();
    mRoutCountdownTimer = StartRoutine(CountDown());
}

void VersusShopItemFullscreenController_R36::RefreshResources(bool)
{
    const LKResourceData& purse = PlayerInfoScript::Resources();
    Write(txtHCResource, EngineUtils::FormatTruncateLargeNum(double(purse.HardCurrency())));
    Write(txtVSCResource, EngineUtils::FormatTruncateLargeNum(purse.VersusCurrency()));
}

// ---- New things

int64_t VersusShopItemFullscreenController_R36::RemainTimeInSecond() const
{
    const int64_t next = int64_t(lastRefreshTime) + int64_t(VersusConfigDataManager_R36::Instance().VersusShopRefreshInterval) * 60;
    return std::max<int64_t>(next - TFUtils::EpochTime(), 0);
}

// The server may be a little late with them, or have none. It is asked again, but not in every frame.
Routine VersusShopItemFullscreenController_R36::CountDown()
{
    constexpr double kSecondsBetweenRequests = 5;
    const auto show = [this](int64_t left) {
        Write(txtRefreshTimeRemain, ZQXLocalization::Fill("!!R36_PVP_VS_SHOP_NEW_ITEMS_IN", PlayerInfoScript::BuildSeasonDaysString(left)));
    };
    for (int64_t left = RemainTimeInSecond(); left > 0; left = RemainTimeInSecond()) {
        show(left);
        co_await RealSeconds(1);
    }
    show(0);
    while (true) { // until an answer brings new things, and with them a new countdown
        if (UIManager::Instance()->TopScreen().get() != this) UIManager::Instance()->QueuePopToScreen(GetClass());
        Multiplayer::ExecuteWithBlocking(Multiplayer::GetShopData());
        co_await Until([] { return !ICMultiplayer::IsBlocked(); });
        co_await RealSeconds(kSecondsBetweenRequests);
    }
}

void VersusShopItemFullscreenController_R36::OnClickRefreshButton()
{
    if (TFUtils::EpochTime() <= int64_t(lastRefreshTime) + 1) return; // a hasty second tap would clear what has just come
    if (PlayerInfoScript::Resources().HardCurrency() >= PriceOfRefresh()) DidRefreshShop();
    else OnRefreshShopFailure(int(LarkspurErrorCode::NOT_ENOUGH_HARD_CURRENCY));
}

void VersusShopItemFullscreenController_R36::DidRefreshShop() { Multiplayer::ExecuteWithBlocking(Multiplayer::RefreshShop()); }

// Leads to the packages of cash, and refreshes once one has been bought.
void VersusShopItemFullscreenController_R36::OnRefreshShopFailure(int code)
{
    if (LarkspurErrorCode(code) == LarkspurErrorCode::NOT_ENOUGH_HARD_CURRENCY)
        SimplePopupController::Instance()->ShowHardCurrencyPurchasePrompt(
            "", "", PriceOfRefresh(), Bind(this, &VersusShopItemFullscreenController_R36::DidRefreshShop));
}

// ---- The purse

void VersusShopItemFullscreenController_R36::ExplainCoins(const Ref<SceneObject>& place)
{
    UIToolTipController::Instance()->Show(place, {.tailDirection = UIToolTipController::TailDirection::Up},
        ZQXLocalization::Fill("!!R36_PVP_VS_CURR_DESC", PlayerInfoScript::Resources().VersusCurrency()));
}

void VersusShopItemFullscreenController_R36::OnClickHardCurrencyButton()
{
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Store, New<ScreenInfo>(ScreenInfo{{"tab", std::string("Offers")}}));
}
