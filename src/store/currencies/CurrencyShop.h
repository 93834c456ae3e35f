#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class CurrencyPurchaseStoreTile;
class CurrencyPurchaseTile;
class StoreData;
class Text;
class UITweenController;
class ZQXIAPProduct;

// What both screens of the plain shop of currencies show: packages for money, currencies for others, advertisements that pay, and what
// the player owns. The screens only come and go differently.
class CurrencyShop : public Component {
    COMPONENT(CurrencyShop, Component)
public:
    void Show(bool destroyWhenHidden, Callback<> done);
    void Show() { Show(false, nullptr); }
    void InitScreen();
    void Hide();
    void HideDone();
    void SetupUIElements(); // the player's purse
    void OnStoreTileClicked(const CurrencyPurchaseStoreTile& tile);
    void OnCurrencyConvertTileClicked(const CurrencyPurchaseStoreTile& tile);
    bool IsStoreMenuActive() const { return RootObject && RootObject->IsActive(); }

    void OnDisabled() override;

    // Parts of the template
    Ref<Text> titleLabel, softCurrencyLabel, hardCurrencyLabel;
    Ref<SceneObject> storeItemTemplate, videoItemTemplate, offerItemTemplate, conversionItemTemplate;
    Ref<SceneObject> storeItemListRoot, offerItemListRoot;
    Ref<SceneObject> RootObject;

    List<Ref<CurrencyPurchaseTile>> tiles; // in the order in which they were made
    bool initialized = false;

private:
    Routine FillScreen();
    void ClearPackages();
    void AddConversions();
    void ListenToStore(bool listens);
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void OnCurrencyRewarded(bool isOwn);
    void OnIncompletePurchases(bool success);

    bool m_destroyWhenHidden = false, m_listens = false;
    Callback<> m_done;
};
