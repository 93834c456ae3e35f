#include "items/belts/BeltItemDisplayController_R39.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(BeltItemDisplayController_R39) { TEMPLATE("R39/Prefabs/Belt/BeltItemTile_R39"); }

void BeltItemDisplayController_R39::Populate(const Ptr<BeltItem_R39>&, Callback<>, const std::string&, BeltDisplayType) { NOT_BUILT(); }
void BeltItemDisplayController_R39::PopulateGenerator(const Ptr<BeltGeneratorData>&, Callback<>, bool) { NOT_BUILT(); }
void BeltItemDisplayController_R39::SpecialSetupForGrabbag() { NOT_BUILT(); }
void BeltItemDisplayController_R39::ResetVFXState() { NOT_BUILT(); }

void BeltItemDisplayController_R39::PlayRevealAnim(Callback<> done)
{
    NOT_BUILT();
    done();
}
