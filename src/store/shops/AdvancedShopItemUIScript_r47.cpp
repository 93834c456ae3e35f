#include "store/shops/AdvancedShopItemUIScript_r47.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/FactionQoLBenefitData.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "store/shops/AdvancedShopData_r47.h"
#include "store/shops/AdvancedShopEvents.h"
#include "store/shops/AdvancedShopItemPopup_r47.h"
#include "store/shops/AdvancedShopPoolItemsData_r47.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/ShardData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/effects/PaintGrey.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(AdvancedShopItemUIScript_r47)
{
    FIELDS(priceText, currencyIcon, rewardTile, purchaseButton, purchasedMark)
    OPTIONAL_FIELDS(nameText, badgeText, badgeObject, premiumBG, promoterBG)
    BUTTONS(OnClickTile)
}

static constexpr float kSecondsUntilBadge = 0.5f;

void AdvancedShopItemUIScript_r47::Populate(const Ptr<AdvancedShopPoolItem_r47>& item, const std::string& currency, bool isPremium,
    const List<Ptr<FactionQoLBenefitData>>& benefits)
{
    shopItem = item;
    currencyID = currency;
    isPurchased = item->IsPurchased;
    const AdvancedShopPoolItemsData_r47& row = *item->ItemData();
    ShowBadge(benefits);
    itemPrice = float(item->Price);
    Write(priceText, Grouped(item->Price));
    Write(nameText, AdvancedShopItemPopup_r47::NameOf(*row.Reward));
    if (const Ptr<CurrencyData> coin = CurrencyDataManager::Instance().GetData(currencyID)) coin->LoadTextureToImage(currencyIcon);
    wrestlerItem = FindSuperstar(*row.Reward);
    rewardTile->Populate(row.Reward);
    rewardTile->SetButtonInteractive(false); // a tap on the tile means the offer
    Switch(premiumBG, isPremium);
    Switch(promoterBG, wrestlerItem && TrainerDataManager::Instance().IsMentor(wrestlerItem->Form->GroupID()));
    RefreshUIOnPurchased();
}

// ---- The badge. A discount of the player's faction is the tile's own: others may look at the same row.

void AdvancedShopItemUIScript_r47::ShowBadge(const List<Ptr<FactionQoLBenefitData>>& benefits)
{
    const AdvancedShopPoolItemsData_r47& row = *shopItem->ItemData();
    m_hasDiscount = row.BadgeType == AdvancedShopItemBadgeType::Discount || !benefits.empty();
    m_hasBadge = m_hasDiscount || row.BadgeType != AdvancedShopItemBadgeType::None;
    discountValue = row.Discount;
    if (row.Discount <= 0)
        for (const Ptr<FactionQoLBenefitData>& benefit : benefits) discountValue += benefit->BenefitValue * 100;
    Write(badgeText, AdvancedShopItemPopup_r47::BadgeText(m_hasDiscount, discountValue));
    Switch(badgeObject, false);
    StartRoutine(ShowBadgeFX());
}

Routine AdvancedShopItemUIScript_r47::ShowBadgeFX()
{
    co_await Seconds(kSecondsUntilBadge);
    Switch(badgeObject, m_hasBadge);
}

// ---- Whose it is

static Ptr<WrestlerItem> FirstOfGroup(const Ptr<SSGroupData>& group)
{
    if (!group) return nullptr;
    const Ptr<WrestlerData> first = WrestlerDataManager::Instance().GetDatabase().Find(
        [&](const Ptr<WrestlerData>& row) { return row->GroupID() == std::string_view(group->ID); });
    return first ? New<WrestlerItem>(first, 0) : nullptr;
}

static Ptr<WrestlerItem> SuperstarOf(const InventoryItem& item)
{
    if (const Ptr<WrestlerData> recruit = item.GetRecruit()) return New<WrestlerItem>(recruit, 0);
    return item.Shard ? FirstOfGroup(item.Shard->ssGroup) : nullptr;
}

Ptr<WrestlerItem> AdvancedShopItemUIScript_r47::FindSuperstar(const RewardEntry& reward)
{
    const InventoryItem& item = *reward.ItemRewarded;
    if (!item.IsCurrencyCategory(CurrencyCategoryEnum::BagToken)) return SuperstarOf(item);
    const Ptr<GrabBagData> bag = GrabBagManager::GetFirstGrabBagInfoByTokenID(item.Currency->ID);
    Ptr<WrestlerItem> found;
    if (!bag) return found;
    for (const GrabBagInfo::PoolGroup& group : GrabBagInfo::OfAvailable(New<GrabBag>(bag, false))->GeneratePool())
        for (const GrabBagInfo::PoolItemData& one : group.items)
            if (const Ptr<WrestlerItem> superstar = one.inventory ? SuperstarOf(*one.inventory) : nullptr) {
                found = superstar;
                break;
            }
    return found;
}

// ---- Bought or not

void AdvancedShopItemUIScript_r47::RefreshUIOnPurchased()
{
    Switch(purchaseButton, !isPurchased);
    Switch(purchasedMark, isPurchased);
    if (isPurchased) SetTileGrey();
    else SetTileNormal();
}
void AdvancedShopItemUIScript_r47::SetTileGrey() { PaintGrey(GetObject(), true); }
void AdvancedShopItemUIScript_r47::SetTileNormal() { PaintGrey(GetObject(), false); }

void AdvancedShopItemUIScript_r47::OnPurchaseSuccess(AdvancedShopFamily, const std::string& itemID, const std::string& poolID)
{
    if (!shopItem || !shopItem->Is(itemID, poolID)) return;
    shopItem->IsPurchased = isPurchased = true;
    RefreshUIOnPurchased();
}
void AdvancedShopItemUIScript_r47::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onBuyItemAdvancedShopSuccess, &AdvancedShopItemUIScript_r47::OnPurchaseSuccess);
}

void AdvancedShopItemUIScript_r47::OnClickTile()
{
    using Popup = AdvancedShopItemPopup_r47;
    if (isPurchased) return Toast("!!R47_SHOP_PURCHASED_TOAST");
    UIManager::Instance()->QueuePush(Popup::PREFAB_NAME,
        New<ScreenInfo>(
            ScreenInfo{{Popup::ITEM_DATA, shopItem}, {Popup::EVENT_CURRENCY_ID, currencyID}, {Popup::WRESTLER_ITEM, wrestlerItem},
                {Popup::ITEM_PRICE, itemPrice}, {Popup::ITEM_DISCOUNT, discountValue}, {Popup::HAS_DISCOUNT, m_hasDiscount}}));
}
