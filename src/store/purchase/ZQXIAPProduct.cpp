#include "store/purchase/ZQXIAPProduct.h"

#include "store/purchase/ISO4217DataManager.h"
#include "store/purchase/ZQXIAPPriceFormatter.h"

ZQXIAPProduct::ZQXIAPProduct(const PurchaseStore::Product& product, int cents)
    : productId(product.id),
      title(product.title),
      description(product.description),
      priceFormatted(ZQXIAPPriceFormatter::changePriceFormat(product.priceText)),
      currencyCode(product.currencyCode),
      localizedPrice(float(product.price)),
      priceInCentsUsd(cents),
      m_introductoryPrice(ZQXIAPPriceFormatter::changePriceFormat(product.introductoryPriceText))
{
}

int ZQXIAPProduct::MinorUnits() const { return ISO4217DataManager::Instance().GetLocalCurrencyValue(currencyCode, localizedPrice); }
