#pragma once
#include "store/offers/OffersManager.h"
#include "ui/lists/MultiViewScrollerController.h"

class ContextualUpsellPopupController_R45;

// A row of the popup that offers what the player lacks.
class ContextualUpsellData : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_upsell_tile_r45"; }
    const Ptr<OffersData>& OfferData() const { return offerInfo->offerData; }

    Ptr<ActiveOfferInfo> offerInfo;
    Ptr<UpsellTargetItem> TargetItem;
    Ref<ContextualUpsellPopupController_R45> ParentUpsellPopup;
    Ptr<ZQXIAPProduct> IAPProduct; // for its price; none for the game's own money
    int CellIndex = 0;
    bool InExpandViewMode = false;
};
