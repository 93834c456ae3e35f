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
    OPTIONAL_FIELDS(packageNameLabel, currencyCountLabel, packageCostLabel, bonusLabel, packageImage, popularChoiceRoot, bonusRoot,
        currencyCountLabel_Bonus, currencyCountLabel_Sale, saleTimerLabel, saleRoot, saleTimerRoot, saleEndsLabel, saleCountSlash,
        freeLabel)
    OPTIONAL_FIELDS(discountPriceLabel, discountSaleTimerLabel, discountRoot, discountTimerRoot, discountSaleEndsLabel, discountPriceSlash)
}

static std::string Number(int number) { return ZQXLocalization::GetFormattedNumber(number); }

void PackSigns::Show(const PackOffer& pack) const
{
    Write(packageNameLabel, pack.packageName);
    if (packageImage && !pack.packageImageFilename.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(pack.packageImageFilename, packageImage);
    Switch(popularChoiceRoot, pack.popularChoice);
    UpdateSalePanel(pack);
    UpdateDiscountPanel(pack);
}

void PackSigns::UpdateSalePanel(const PackOffer& pack) const
{
    const bool brings = pack.sale && pack.currencyCount < pack.saleCount;
    Write(currencyCountLabel, Number(pack.sale && !currencyCountLabel_Sale ? pack.saleCount : pack.currencyCount));
    Switch(saleRoot, pack.sale);
    Switch(currencyCountLabel_Bonus, brings);
    Switch(saleCountSlash, brings);
    Switch(freeLabel, brings);
    Write(currencyCountLabel_Bonus, Number(pack.saleCount - pack.currencyCount));
    Switch(currencyCountLabel_Sale, pack.sale);
    Write(currencyCountLabel_Sale, Number(pack.saleCount));
    const bool ends = pack.sale && pack.saleEndDate;
    Switch(saleTimerRoot, ends);
    Switch(saleEndsLabel, ends);
    Write(saleTimerLabel, pack.TimeLeftText());
}

// The new price stands on the sign of the discount; the usual place keeps the old one.
void PackSigns::UpdateDiscountPanel(const PackOffer& pack) const
{
    Switch(discountRoot, pack.discount);
    Write(packageCostLabel, pack.discount && discountPriceLabel ? pack.formattedReplacedPrice : pack.formattedPrice);
    Write(discountPriceLabel, pack.formattedPrice);
    Switch(discountPriceSlash, pack.discount && pack.mPriceInUSD < pack.replacedPrice);
    const bool ends = pack.discount && pack.saleEndDate;
    Switch(discountTimerRoot, ends);
    Switch(discountSaleEndsLabel, ends);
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
