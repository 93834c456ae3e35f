#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class AdvancedShopData_r47;
class AdvancedShopPoolItem_r47;
class Image;
class InventoryItem;
class RewardEntry;
class RewardTileScript;
class Text;
enum class AdvancedShopFamily;

// One thing on a shop's shelf, near enough to read its label. Here it is bought.
class AdvancedShopItemPopup_r47 : public UIScreen {
    COMPONENT(AdvancedShopItemPopup_r47, UIScreen)
public:
    static constexpr char PREFAB_NAME[] = "frontEnd_advanced_shop_item_popup_r47";
    static constexpr char ITEM_DATA[] = "ShopItemDataKey_r47";
    static constexpr char EVENT_CURRENCY_ID[] = "EventCurrencyIdKey_r47";
    static constexpr char WRESTLER_ITEM[] = "WrestlerItemKey";
    static constexpr char ITEM_PRICE[] = "ItemPriceKey";
    static constexpr char ITEM_DISCOUNT[] = "ItemDiscountValueKey";
    static constexpr char HAS_DISCOUNT[] = "HasDiscountKey"; // of the tile's own, from the player's faction

    static std::string BadgeText(bool isDiscount, float discount);
    static std::string NameOf(const RewardEntry& reward); // of shards, whose they are
    static std::string DescriptionOf(const RewardEntry& reward);
    // What his poster or shards are for, and how many shards of him the player has. Both are hidden for other things.
    static void ShowSuperstar(
        const RewardEntry& reward, const Ptr<WrestlerItem>& superstar, const Ref<Text>& about, const Ref<Text>& shards);
    static bool IsPoster(const InventoryItem& item); // of a superstar
    static bool IsShard(const InventoryItem& item);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    void RefreshResources();
    int GetCurrencyAmount() const;
    void OnTapBuyItem();
    void OnTapViewItem();
    void OnClickCurrency();
    void OnBuyItemFailure(); // the server says that the player is too poor
    void OnShelfChanged();

    void OnEnabled() override;

    // Parts of the template
    Ref<SceneObject> buyButton, notEnough, badgeObject, premiumBG, tooltipParent, coinDrop;
    Ref<Text> badgeText, titleText, popupDescription, itemDescription, itemDescriptionHeader, priceText, balanceText, notEnoughText,
        shardProgress;
    List<Ref<Image>> currencyIcons;
    Ref<RewardTileScript> rewardTile;

private:
    void ShowReward(const RewardEntry& reward);
    void ShowCurrency();
    Routine ShowBadge(bool isDiscount);
    void OnInventoryUpdate(bool) { RefreshResources(); }
    void OnBuyItemSuccess(AdvancedShopFamily family, const std::string& itemID, const std::string& poolID);
    Routine CloseLater();

    Ptr<AdvancedShopPoolItem_r47> m_item;
    Ptr<AdvancedShopData_r47> m_shop;
    Ptr<WrestlerItem> m_wrestler;
    std::string m_eventCurrency, m_currencyTooltip;
    float m_price = 0, m_discount = 0;
    bool m_isBuying = false;
};
