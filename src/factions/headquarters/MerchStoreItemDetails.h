#pragma once
#include "ui/stack/UIScreen.h"

class CountdownController_R44;
class FactionMerchItemData;
class Image;
class Text;
struct MerchStoreItemResponseData;

// One item of the faction's store, to be bought: with the faction's coins, or with cash by who has too few of them.
class MerchStoreItemDetails : public UIScreen {
    COMPONENT(MerchStoreItemDetails, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_merch_store_item_details";
    static constexpr const char* kItem = "selectedItem"; // Ptr<MerchStoreItemResponseData>

    static void ShowTag(const MerchStoreItemResponseData& item, const Ref<SceneObject>& mark, const Ref<Text>& label);
    static int Credit(); // the faction's coins of the player

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnClickBuy();
    void OnclickItemImage();
    void OnclickFactionCurrency();
    void OnclickHardCurrency(); // to where there is more

    void OnEnabled() override;

    Ptr<FactionMerchItemData> merchItem;

private:
    bool IsShort() const;
    void ShowPrice();
    void ExecuteBuyItem();
    void OnBought();
    void OnRefused();
    void OnExpired();
    void Leave();
    Routine CelebratePurchase();
    void ShowBag(bool opens);

    Ref<Text> itemNameText, itemQuantityText, itemDescriptionText, itemPriceText, itemBestMarkText, factionCurrency, hardCurrency;
    Ref<Image> itemIconSprite, priceIcon;
    Ref<SceneObject> itemBestMark, notEnoughFactionCurrencyText, lookInside, tooltipParent, coinDropEffect;
    Ref<CountdownController_R44> timer;

    Ptr<MerchStoreItemResponseData> selectedItem;
    bool m_isBuying = false; // the server has been asked
    bool _buySuccessful = false, _boughtWithFactionCurrency = false;
};
