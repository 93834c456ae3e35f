#include "store/currencies/CurrencyPurchaseTile.h"

#include "analytics/LKAdsManager.h"
#include "core/CountedName.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "store/currencies/CurrencyShop.h"
#include "store/purchase/StoreData.h"
#include "store/tiles/AdButton.h"
#include "ui/TemplateParts.h"

DESCRIBE(CurrencyPurchaseTile) {}
DESCRIBE(CurrencyPurchaseStoreTile)
{
    FIELDS(signs)
    BUTTONS(TileClicked)
}
DESCRIBE(CurrencyPurchaseAdTile) { BUTTONS(TileClicked) }
DESCRIBE(CurrencyPurchaseVideoTile) {}
DESCRIBE(CurrencyPurchaseOfferTile) {}

void CurrencyPurchaseStoreTile::Setup(const Ref<CurrencyShop>& shop, int index, const PackOffer& offer)
{
    screen = shop;
    itemIndex = index;
    ItemType = StoreItemTypeEnum::IAPPurchase;
    pack = offer;
    signs.Show(pack);
    GetObject().SetTag("Costs"); // the payment begins with the tap; other currencies are asked about first
}

static std::string AmountOf(std::string_view currencyId, int amount)
{
    const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(currencyId);
    return Format(
        "{0} {1}", ZQXLocalization::GetFormattedNumber(amount), currency ? CountedName(currency->CurrencyNameUnlocalized(), amount) : "");
}

void CurrencyPurchaseStoreTile::SetupForConversionItem(const Ref<CurrencyShop>& shop, int index, const StoreData& package)
{
    screen = shop;
    itemIndex = index;
    ItemType = StoreItemTypeEnum::Conversion;
    pack = {};
    pack.packageID = package.ID;
    pack.packageImageFilename = package.PackageImage;
    pack.formattedPrice = AmountOf(package.CurrencyConvertFrom, package.CurrencyCountFrom);
    signs.Show(pack);
    Write(signs.packageNameLabel, package.Name());
    Write(signs.currencyCountLabel, AmountOf(package.CurrencyConvertTo, package.CurrencyCountTo));
    const Ptr<CurrencyData> brings = CurrencyDataManager::Instance().GetData(package.CurrencyConvertTo);
    if (brings && package.PackageImage.empty() && signs.packageImage) brings->LoadTextureToImage(signs.packageImage);
    signs.ShowConversionBonus(package.ConversionBonusPercent);
}

void CurrencyPurchaseStoreTile::TileClicked()
{
    if (!screen) return;
    if (ItemType == StoreItemTypeEnum::IAPPurchase) screen->OnStoreTileClicked(*this);
    else screen->OnCurrencyConvertTileClicked(*this);
}

void CurrencyPurchaseStoreTile::OnFrame() { signs.Tick(pack); }

// ---- Advertisements

static constexpr const char *kLoading = "ads_init", *kPlace = "store";
static LKAdsManager& Ads() { return *LKAdsManager::Instance(); }

void CurrencyPurchaseAdTile::EnableButton(bool enabled) { AdButton::EnableButton(*this, enabled); }
void CurrencyPurchaseAdTile::OnEnabled() { Ads().OnLoadStateChange += Bind(this, &CurrencyPurchaseAdTile::UpdateButton); }
void CurrencyPurchaseAdTile::OnDisabled()
{
    if (LKAdsManager::HasInstance()) Ads().OnLoadStateChange -= Bind(this, &CurrencyPurchaseAdTile::UpdateButton);
}

void CurrencyPurchaseVideoTile::Setup()
{
    Ads().LoadRewardedVideo(LKAdsPlacementType::Store, kLoading);
    UpdateButton();
}
void CurrencyPurchaseVideoTile::UpdateButton() { EnableButton(Ads().isVideoLoaded() || Ads().isOfferLoaded()); }
void CurrencyPurchaseVideoTile::TileClicked() { Ads().ShowRewardedVideo(LKAdsPlacementType::Store, kPlace); }

void CurrencyPurchaseOfferTile::Setup()
{
    Ads().LoadOfferWall(kLoading);
    UpdateButton();
}
void CurrencyPurchaseOfferTile::UpdateButton() { EnableButton(Ads().isOfferLoaded()); }
void CurrencyPurchaseOfferTile::TileClicked() { Ads().ShowOfferWall(kPlace); }
