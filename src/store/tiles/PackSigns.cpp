#include "store/tiles/PackSigns.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(PackSigns)
{
    OPTIONAL_FIELDS(packageNameLabel, currencyCountLabel, packageCostLabel, bonusLabel, packageImage, bonusRoot, currencyCountLabel_Sale,
        saleTimerLabel, saleRoot, saleTimerRoot, saleCountSlash)
    OPTIONAL_FIELDS(discountPriceLabel, discountSaleTimerLabel, discountRoot, discountTimerRoot, discountPriceSlash)
}

static std::string Number(int number) { return ZQXLocalization::GetFormattedNumber(number); }

void PackSigns::Show(const PackOffer& pack) const
{
    Write(packageNameLabel, pack.packageName);
    if (packageImage && !pack.packageImageFilename.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(pack.packageImageFilename, packageImage);
    UpdateSalePanel(pack);
    UpdateDiscountPanel(pack);
}

void PackSigns::UpdateSalePanel(const PackOffer& pack) const
{
    Write(currencyCountLabel, Number(pack.sale && !currencyCountLabel_Sale ? pack.saleCount : pack.currencyCount));
    Switch(saleRoot, pack.sale);
    Switch(saleCountSlash, pack.sale && pack.currencyCount < pack.saleCount);
    Switch(currencyCountLabel_Sale, pack.sale);
    Write(currencyCountLabel_Sale, Number(pack.saleCount));
    Switch(saleTimerRoot, pack.sale && pack.saleEndDate);
    Write(saleTimerLabel, pack.TimeLeftText());
}

// The new price stands on the sign of the discount; the usual place keeps the old one.
void PackSigns::UpdateDiscountPanel(const PackOffer& pack) const
{
    Switch(discountRoot, pack.discount);
    Write(packageCostLabel, pack.discount && discountPriceLabel ? pack.formattedReplacedPrice : pack.formattedPrice);
    Write(discountPriceLabel, pack.formattedPrice);
    Switch(discountPriceSlash, pack.discount && pack.mPriceInUSD < pack.replacedPrice);
    Switch(discountTimerRoot, pack.discount && pack.saleEndDate);
    Write(discountSaleTimerLabel, pack.TimeLeftText());
}

void PackSigns::ShowConversionBonus(float percent) const
{
    if (percent <= 0 || !bonusLabel || !bonusRoot) return;
    Switch(bonusRoot, true);
    Write(bonusLabel, ZQXLocalization::Fill("!!PERCENT_BONUS", percent));
}

bool PackSigns::Tick(PackOffer& pack) const
{
    constexpr double kInterval = 1;
    if (!pack.IsReduced() || Clock::Real() < m_nextTick) return false;
    m_nextTick = Clock::Real() + kInterval;
    const bool hasEnded = pack.HasEnded();
    if (hasEnded) pack.sale = pack.discount = false;
    UpdateSalePanel(pack);
    UpdateDiscountPanel(pack);
    return hasEnded;
}
