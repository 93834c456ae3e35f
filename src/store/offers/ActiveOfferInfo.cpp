#include "store/offers/ActiveOfferInfo.h"

#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"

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
