#include "items/belts/RuneTileScript_R39.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RuneTileScript_R39) { TEMPLATE("R39/Prefabs/Rune/RuneTile_R39"); }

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
