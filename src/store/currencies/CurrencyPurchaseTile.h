#pragma once
#include "store/tiles/PackSigns.h"

class CurrencyShop;
class StoreData;
class Text;

ENUM(StoreItemTypeEnum, IAPPurchase = 0, Conversion)

// The tiles of the plain shop of currencies.
class CurrencyPurchaseTile : public Component {
    COMPONENT(CurrencyPurchaseTile, Component)
};

// A package for real money, or one of the game's currencies for another.
class CurrencyPurchaseStoreTile : public CurrencyPurchaseTile {
    COMPONENT(CurrencyPurchaseStoreTile, CurrencyPurchaseTile)
public:
    void Setup(const Ref<CurrencyShop>& shop, int index, const PackOffer& offer);
    void SetupForConversionItem(const Ref<CurrencyShop>& shop, int index, const StoreData& package);
    void TileClicked();

    void OnFrame() override;

    PackOffer pack;
    PackSigns signs;
    Ref<CurrencyShop> screen;
    StoreItemTypeEnum ItemType = StoreItemTypeEnum::IAPPurchase;
    int itemIndex = 0;
};

// An advertisement that pays.
class CurrencyPurchaseAdTile : public CurrencyPurchaseTile {
    COMPONENT(CurrencyPurchaseAdTile, CurrencyPurchaseTile)
public:
    virtual void Setup() {}
    virtual void TileClicked() {}
    virtual void UpdateButton() {}
    void EnableButton(bool enabled);

    void OnFirstFrame() override { Setup(); }
    void OnEnabled() override;
    void OnDisabled() override;
};

class CurrencyPurchaseVideoTile : public CurrencyPurchaseAdTile {
    COMPONENT(CurrencyPurchaseVideoTile, CurrencyPurchaseAdTile)
public:
    void Setup() override;
    void TileClicked() override;
    void UpdateButton() override;
};

class CurrencyPurchaseOfferTile : public CurrencyPurchaseAdTile {
    COMPONENT(CurrencyPurchaseOfferTile, CurrencyPurchaseAdTile)
public:
    void Setup() override;
    void TileClicked() override;
    void UpdateButton() override;
};
