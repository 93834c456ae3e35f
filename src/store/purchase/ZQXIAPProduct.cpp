#include "store/purchase/ZQXIAPProduct.h"

#include "store/purchase/ISO4217DataManager.h"
#include "store/purchase/ZQXIAPPriceFormatter.h"

ZQXIAPProduct::ZQXIAPProduct(const PurchaseStore::Product& product, int cents)
    : productId(product.id),
      title(product.title),
      description(product.description),
      currencyCode(product.currencyCode),
      priceFormatted(ZQXIAPPriceFormatter::changePriceFormat(product.priceText)),
      localizedPrice(float(product.price)),
      priceInCentsUsd(cents),
      m_price(priceFormatted),
      m_introductoryPrice(ZQXIAPPriceFormatter::changePriceFormat(product.introductoryPriceText))
{
}

int ZQXIAPProduct::MinorUnits() const { return ISO4217DataManager::Instance().GetLocalCurrencyValue(currencyCode, localizedPrice); }
