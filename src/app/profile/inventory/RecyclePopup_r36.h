#pragma once
#include "ui/UIScreen.h"

class CurrencyData;
class Image;
class PosterData;
class TokenData;
class ZQXText;

// What one currency turns into.
class RecycleItemRate_r36 : public Component {
    COMPONENT(RecycleItemRate_r36, Component)
public:
    void Populate(const Ptr<CurrencyData>& currency);
    void OnClick(bool isOriginItem); // explains either side

    Ref<Image> recycleItemImage, exchangeItemImage;
    Ref<ZQXText> recycleItemQuantity, exchangeItemQuantity;
    Ptr<CurrencyData> currencyData;
    int64_t quantity = 0; // that the player has
    Ptr<CurrencyData> exchangeCurrencyData;
    Ptr<PosterData> exchangePosterData;
    Ptr<TokenData> exchangeTokenData;
};

// Hands in all currencies that have run out.
class RecyclePopup_r36 : public UIScreen {
    COMPONENT(RecyclePopup_r36, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickRecycle();
    void RecycleCalback(bool success, const Value& reply);

    List<Ptr<CurrencyData>> recycleCurrencys;
    List<std::string> recycleList; // their ids
    Ref<SceneObject> scrollListContent, rowPrefab;

private:
    void Leave();
};
