#include "factions/headquarters/FactionQoLBenefitData.h"

#include "data/FlatTable.h"
#include "data/tables/FactionQoLBenefit_generated.h"

FLAT_TABLE(0, FactionQoLBenefitDataManager, "db_FactionQoLBenefit.bin", FactionQoLBenefitFlatBuffer, ID)

void FactionQoLBenefitData::Populate(const FactionQoLBenefitFlatBufferDataRaw& raw)
{
    BenefitType = Parse<FactionBenefitBoost>(View(raw.A0())).value_or(FactionBenefitBoost::ExpeditionFaster);
    BenefitValue = raw.A1();
    Desc = View(raw.A2());
    Iconpath = View(raw.A3());
}
