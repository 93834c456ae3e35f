#include "pvp/shop/VersusShopItemTile_R36.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagModalScript.h"
#include "gacha/GrabBagMode.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "pvp/shop/VersusShopBagItem_R36.h"
#include "pvp/shop/VersusShopItemPopup_R36.h"
#include "pvp/VersusEvents.h"
#include "store/shops/AdvancedShopItemUIScript_r47.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/effects/PaintGrey.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VersusShopItemTile_R36)
{
    TEMPLATE("Prefabs/Versus/ShopItem");
    FIELDS(txtName, txtPrice, imgCurrency, rewardTile, btnPurchased, btnBuy)
    OPTIONAL_FIELDS(objHot, txtHot, promoterBg, btnShakingTween)
    BUTTONS(OnClickTile)
}

bool VersusShopItemTile_R36::CanShow(VersusShopBagItem_R36& offer)
{
    const Ptr<VersusBagItemData> bag = offer.ShopItemData();
    return bag && !bag->Items.empty() && bag->Items[0]->ItemRewarded;
}

void VersusShopItemTile_R36::Populate(const Ptr<VersusShopBagItem_R36>& offer)
{
    mShopItemData = offer;
    GetObject().SetName(offer->BagID); // among tiles that look alike, each can be found
    const VersusBagItemData& bag = *offer->ShopItemData();
    Switch(objHot, bag.IsFeature);
    Write(txtHot, ZQXLocalization::Get("!!GACHA_STICKER_HOT"));
    Write(txtName, ZQXLocalization::Get(bag.DisplayName));
    Write(txtPrice, Grouped(bag.Price));

    Switch(imgCurrency, bag.IsMultiple());
    Switch(rewardTile, !bag.IsMultiple());
    Ptr<WrestlerItem> superstar;
    if (!bag.IsMultiple()) {
        rewardTile->Populate(bag.Items[0]);
        superstar = AdvancedShopItemUIScript_r47::FindSuperstar(*bag.Items[0]);
    } else if (!bag.BagTexture.empty()) {
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(bag.BagTexture, imgCurrency);
    }
    Switch(promoterBg, superstar && TrainerDataManager::Instance().IsMentor(superstar->Form->GroupID()));
    RefreshUIOnPurchased();
}

void VersusShopItemTile_R36::RefreshUIOnPurchased()
{
    const bool isSoldOut = mShopItemData->IsPurchased();
    Switch(btnPurchased, isSoldOut);
    Switch(btnBuy, !isSoldOut);
    PaintGrey(GetObject(), isSoldOut);
}

void VersusShopItemTile_R36::OnClickTile()
{
    if (!mShopItemData) return;
    if (mShopItemData->IsPurchased()) {
        PlayTween(btnShakingTween);
        return Toast("!!R36_PVP_VS_SHOP_PURCHASED_TOAST_TXT");
    }
    if (mShopItemData->ShopItemData()->IsMultiple())
        UIManager::Instance()->QueuePush(
            GrabBagModalScript::prefabName, New<ScreenInfo>(ScreenInfo{{GrabBagModalScript::infoGrabBagMode, GrabBagMode::VersusBagInfo},
                                                {GrabBagModalScript::infoGrabBagSubMode, GrabBagR23SubMode::VersusItemInfo},
                                                {GrabBagModalScript::infoVersusCurrencyItem, mShopItemData}}));
    else
        UIManager::Instance()->QueuePush(
            "frontEnd_vs_store_item_popup_r36", New<ScreenInfo>(ScreenInfo{{VersusShopItemPopup_R36::ITEM_DATA, mShopItemData}}));
}

void VersusShopItemTile_R36::OnBuyVersusBagSuccess(const std::string& id, int purchased)
{
    if (!mShopItemData || id != mShopItemData->ID) return;
    mShopItemData->PurchasedCount = purchased;
    RefreshUIOnPurchased();
}

void VersusShopItemTile_R36::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onBuyVersusItemSuccess, &VersusShopItemTile_R36::OnBuyVersusBagSuccess);
}
