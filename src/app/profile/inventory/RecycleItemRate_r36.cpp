#include "app/profile/inventory/RecycleItemRate_r36.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryController.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/RecyclePopup_r36.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/ui/Image.h"
#include "items/CurrencyData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

DESCRIBE(RecycleItemRate_r36)
{
    FIELDS(recycleItemImage, exchangeItemImage, recycleItemQuantity, exchangeItemQuantity)
    OPERATIONS(OnClick)
}

void RecycleItemRate_r36::Populate(const Ptr<CurrencyData>& currency)
{
    currencyData = currency;
    exchangeCurrencyData = nullptr;
    exchangePosterData = nullptr;
    exchangeTokenData = nullptr;
    currency->LoadTextureToImage(recycleItemImage);
    quantity = PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID);
    recycleItemQuantity->SetText("x" + Grouped(quantity));
    exchangeItemQuantity->SetText("x" + Grouped(currency->rAmount));
    exchangeItemImage->SetComponentEnabled(false); // until there is a picture
    switch (currency->rType) {
    case RecycleType::Poster:
        exchangePosterData = PosterDataManager::Instance().GetData(currency->rID, true);
        if (exchangePosterData) ZQXResourceManager::LoadOnDemandLooseTextureToImage(exchangePosterData->PosterTexture(), exchangeItemImage);
        break;
    case RecycleType::Tokens:
        exchangeTokenData = TokenDataManager::Instance().GetData(currency->rID, true);
        if (exchangeTokenData) exchangeTokenData->LoadTextureToImage(exchangeItemImage);
        break;
    case RecycleType::Currency:
    case RecycleType::Bag:
        exchangeCurrencyData = CurrencyDataManager::Instance().GetData(currency->rID, true);
        if (exchangeCurrencyData) exchangeCurrencyData->LoadTextureToImage(exchangeItemImage);
        break;
    }
}

void RecycleItemRate_r36::OnClick(bool isOriginItem)
{
    const InventoryModalsScript::Extras noButtons{.noButtons = true};
    if (isOriginItem) {
        InventoryModalsScript::ShowLoot(currencyData, quantity, noButtons);
    } else if (exchangeCurrencyData) {
        InventoryModalsScript::ShowLoot(exchangeCurrencyData, currencyData->rAmount, noButtons);
    } else if (exchangeTokenData) {
        InventoryModalsScript::ShowToken(exchangeTokenData, currencyData->rAmount, noButtons);
    } else if (exchangePosterData) {
        auto entry = New<InventoryPosterData>();
        entry->poster = exchangePosterData;
        entry->tp = currencyData->rAmount;
        InventoryModalsScript::ShowPoster(entry);
    }
}
