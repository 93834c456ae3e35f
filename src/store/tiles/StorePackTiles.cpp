#include "store/tiles/StorePackTiles.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/CountedName.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "store/purchase/StoreData.h"
#include "store/vip/VipPointVipUpTimePanelController_r25.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(StoreCashTile)
{
    OPTIONAL_FIELDS(ProductName, UpsellText, upsellRoot, vipPointVipUptimePanelController, signs)
    BUTTONS(OnBuyButtonClicked)
}
DESCRIBE(StoreGoldTile)
{
    FIELDS(signs)
    OPTIONAL_FIELDS(ProductName, RewardLabel, RewardName)
    BUTTONS(OnBuyButtonClicked)
}

// ---- For real money

void StoreCashTile::Setup(OnProcess process, int index, const PackOffer& offer)
{
    Setup(std::move(process), index);
    pack = offer;
    if (const Ptr<StoreData> package = StoreDataManager::Instance().GetData(pack.packageID)) {
        PopulateVipPointVipUptime(package->VipPoint, package->VipUptime);
        Write(ProductName, package->Name());
        Write(UpsellText, package->UpsellText());
        Switch(upsellRoot, !package->UpsellText().empty());
    }
    signs.Show(pack);
}

void StoreCashTile::PopulateVipPointVipUptime(int points, int seconds)
{
    if (vipPointVipUptimePanelController)
        vipPointVipUptimePanelController->Populate(points, PlayerInfoScript::Player().vipPointBoost(), seconds);
}

void StoreCashTile::OnBuyButtonClicked() { OnClick(); }
void StoreCashTile::OnFrame() { signs.Tick(pack); }

// ---- For the game's own money

void StoreGoldTile::SetupForConversionItem(OnProcess process, int index, const StoreData& package)
{
    Setup(std::move(process), index);
    const Ptr<CurrencyData> brings = CurrencyDataManager::Instance().GetData(package.CurrencyConvertTo);
    const std::string name = brings ? CountedName(brings->CurrencyNameUnlocalized(), package.CurrencyCountTo) : "";
    const bool isHealthPack = brings && brings->CurrencyCategory == CurrencyCategoryEnum::HealthPack;
    pack.packageID = package.ID;
    pack.packageImageFilename = package.PackageImage;
    pack.currencyCount = package.CurrencyCountTo;
    pack.formattedPrice = Grouped(package.CurrencyCountFrom);
    signs.Show(pack);
    signs.ShowConversionBonus(package.ConversionBonusPercent);
    Write(ProductName, package.Name());
    Write(RewardLabel, ZQXLocalization::GetFormattedNumber(pack.currencyCount) + (isHealthPack ? " " + name : ""));
    Write(RewardName, isHealthPack ? "" : name);
}

void StoreGoldTile::OnBuyButtonClicked() { OnClick(); }
void StoreGoldTile::OnFrame() { signs.Tick(pack); }
