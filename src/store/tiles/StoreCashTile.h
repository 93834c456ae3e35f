#pragma once
#include "store/tiles/PackSigns.h"
#include "store/tiles/StoreTile.h"

class Text;
class VipPointVipUpTimePanelController_r25;

// A package of a currency for real money.
class StoreCashTile : public StoreTile {
    COMPONENT(StoreCashTile, StoreTile)
public:
    using StoreTile::Setup;
    void Setup(OnProcess process, int index, const PackOffer& offer);
    void OnBuyButtonClicked();
    void PopulateVipPointVipUptime(int points, int seconds);

    void OnFrame() override;

    PackOffer pack;
    PackSigns signs;
    Ref<Text> ProductName, UpsellText;
    Ref<SceneObject> upsellRoot;
    Ref<VipPointVipUpTimePanelController_r25> vipPointVipUptimePanelController;
};
