#include "pvp/shop/VersusShopItemPopup_R36.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "items/ItemEvents.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/Multiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/shop/VersusShopBagItem_R36.h"
#include "pvp/shop/VersusShopItemFullscreenController_R36.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusRequests.h"
#include "store/shops/AdvancedShopItemPopup_r47.h"
#include "store/shops/AdvancedShopItemUIScript_r47.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(VersusShopItemPopup_R36)
{
    TEMPLATE("Prefabs/frontEnd_vs_store_item_popup_r36");
    FIELDS(btnBuy, objNotEnough, txtTitle, txtDesc, txtDescHeader, shardProgress, txtPrice, txtVSCResource, rewardTile)
    OPTIONAL_FIELDS(coinDrop, tooltipParent)
    BUTTONS(OnTapBuyItem, OnClickVSC)
}

Routine VersusShopItemPopup_R36::PushRoutine(Ptr<ScreenInfo> info)
{
    mShopItemData = info->Get<Ptr<VersusShopBagItem_R36>>(ITEM_DATA);
    m_isBuying = false;
    Switch(coinDrop, false);
    RefreshResources();
    const VersusBagItemData& bag = *mShopItemData->ShopItemData();
    const Ptr<RewardEntry>& reward = bag.Items[0];
    constexpr float kTileScale = 1.65f;
    rewardTile->Populate(reward, {.rootScale = kTileScale});
    Write(txtTitle, AdvancedShopItemPopup_r47::NameOf(*reward));
    const std::string description = AdvancedShopItemPopup_r47::DescriptionOf(*reward);
    Switch(txtDesc, !description.empty());
    Write(txtDesc, description);
    AdvancedShopItemPopup_r47::ShowSuperstar(*reward, AdvancedShopItemUIScript_r47::FindSuperstar(*reward), txtDescHeader, shardProgress);
    Write(txtPrice, Grouped(bag.Price));
    return UIScreen::PushRoutine(std::move(info));
}

void VersusShopItemPopup_R36::RefreshResources(bool)
{
    if (!mShopItemData) return;
    const int coins = PlayerInfoScript::Resources().VersusCurrency();
    const bool canPay = coins >= mShopItemData->ShopItemData()->Price;
    Switch(btnBuy, canPay && !mShopItemData->IsPurchased());
    Switch(objNotEnough, !canPay && !mShopItemData->IsPurchased());
    Write(txtVSCResource, EngineUtils::FormatTruncateLargeNum(coins));
}

void VersusShopItemPopup_R36::OnClickVSC() { VersusShopItemFullscreenController_R36::ExplainCoins(tooltipParent); }

// ---- Buying

void VersusShopItemPopup_R36::OnTapBuyItem()
{
    if (mShopItemData->IsPurchased() || std::exchange(m_isBuying, true)) return;
    const UnsentRequest request = Multiplayer::BuyVersusItem(
        mShopItemData->ID, Bind(this, [](VersusShopItemPopup_R36& self, bool, const Value&) { self.StartRoutine(self.CloseLater()); }));
    request->IfLost(Bind(this, [](VersusShopItemPopup_R36& self, bool) { self.m_isBuying = false; }));
    Multiplayer::ExecuteWithBlocking(request);
}

void VersusShopItemPopup_R36::OnBuyVersusItemSuccess(const std::string& id, int purchased)
{
    if (!mShopItemData || id != mShopItemData->ID) return;
    mShopItemData->PurchasedCount = purchased;
    Switch(coinDrop, true);
}

// Something may lie above it by then, which must not be closed in its place.
Routine VersusShopItemPopup_R36::CloseLater()
{
    constexpr float kSecondsUntilClosed = 1.5f;
    co_await Seconds(kSecondsUntilClosed);
    co_await Until([this] { return UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this; });
    CloseScreen();
}

void VersusShopItemPopup_R36::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &VersusShopItemPopup_R36::RefreshResources);
    Follow(this, ICMultiplayerEvent::onBuyVersusItemSuccess, &VersusShopItemPopup_R36::OnBuyVersusItemSuccess);
}
