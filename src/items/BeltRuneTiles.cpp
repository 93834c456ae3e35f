#include "items/BeltRuneTiles.h"

#include "engine/core/NotBuilt.h"
#include "items/BeltItem_R39.h"
#include "items/RuneItem_R39.h"

DESCRIBE(RuneTileScript_R39) { TEMPLATE("R39/Prefabs/Rune/RuneTile_R39"); }
DESCRIBE(BeltItemDisplayController_R39) { TEMPLATE("R39/Prefabs/Belt/BeltItemTile_R39"); }

void RuneTileScript_R39::Populate(const Ptr<RuneItem_R39>&, Callback<>, const std::string&, RuneTileMode) { NOT_BUILT(); }
void RuneTileScript_R39::Populate(const Ptr<RuneData>&, Callback<>) { NOT_BUILT(); }
void RuneTileScript_R39::PopulateGenerator(const Ptr<BuffRuneGeneratorData>&, Callback<>) { NOT_BUILT(); }
void RuneTileScript_R39::SpecialSetupForGrabbag() { NOT_BUILT(); }
void RuneTileScript_R39::ResetAnimState() { NOT_BUILT(); }
void RuneTileScript_R39::PlayRevealAnim(Callback<> done)
{
    NOT_BUILT();
    done();
}

void BeltItemDisplayController_R39::Populate(const Ptr<BeltItem_R39>&, Callback<>, const std::string&, BeltDisplayType) { NOT_BUILT(); }
void BeltItemDisplayController_R39::PopulateGenerator(const Ptr<BeltGeneratorData>&, Callback<>, bool) { NOT_BUILT(); }
void BeltItemDisplayController_R39::SpecialSetupForGrabbag() { NOT_BUILT(); }
void BeltItemDisplayController_R39::ResetVFXState() { NOT_BUILT(); }
void BeltItemDisplayController_R39::PlayRevealAnim(Callback<> done)
{
    NOT_BUILT();
    done();
}

void BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(const Ptr<RewardEntry>&) { NOT_BUILT(); }
