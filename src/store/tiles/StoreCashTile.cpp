#include "store/tiles/StoreCashTile.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/ui/Text.h"
#include "store/purchase/StoreData.h"
#include "store/vip/VipPointVipUpTimePanelController_r25.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreCashTile)
{
    OPTIONAL_FIELDS(ProductName, UpsellText, upsellRoot, vipPointVipUptimePanelController, signs)
    BUTTONS(OnBuyButtonClicked)
}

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
