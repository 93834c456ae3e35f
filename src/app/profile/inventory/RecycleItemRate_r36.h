#pragma once
#include "engine/scene/Component.h"

class CurrencyData;
class Image;
class PosterData;
class TokenData;
class ZQXText;

// A row of the recycling popup: what one currency turns into.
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
