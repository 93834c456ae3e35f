#include "store/StoreRows.h"

#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"

DESCRIBE(StoreOfferTile) {}
DESCRIBE(StoreOfferTileR37) {}
DESCRIBE(StoreRowBanner) {}
DESCRIBE(StoreRowCombo) {}

ActiveOfferInfo::ActiveOfferInfo(Ptr<GrabBagInfo> bag) : grabBag(std::move(bag)), combination(grabBag->data()->CombinType()) {}

std::string ActiveOfferInfo::GetStoreTileTemplateName() const
{
    switch (combination) {
    case CombinationType::Single3: return "frontEnd_store_v2_row_combo_three";
    case CombinationType::Single2:
    case CombinationType::Combo: return "frontEnd_store_v2_row_combo_two";
    case CombinationType::BigBanner: return "frontEnd_store_v2_row_big_banner";
    default: return "frontEnd_store_v2_row_banner";
    }
}

void StoreOfferTile::SetupGrabBag(StoreOfferCallback, int, const Ptr<GrabBagInfo>&) { NOT_BUILT(); }
void StoreOfferTile::HideLimitCount() { NOT_BUILT(); }
void StoreOfferTileR37::Populate(const Ptr<StoreRowData>&, StoreOfferCallback, StoreRowOptions) { NOT_BUILT(); }
void StoreOfferTileR37::HideTimer() { NOT_BUILT(); }
void StoreOfferTileR37::HideLimitCount() { NOT_BUILT(); }
void StoreRowBanner::SetSmallSize(float) { NOT_BUILT(); }
void StoreRowCombo::Populate(const Ptr<StoreRowData>&, StoreOfferCallback, StoreRowOptions) { NOT_BUILT(); }
void StoreRowCombo::SetSmallSize(float) { NOT_BUILT(); }
void StoreRowCombo::HideTimer() { NOT_BUILT(); }
void StoreRowCombo::HideLimitCount() { NOT_BUILT(); }
