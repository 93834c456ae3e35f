/*
 * Looks up a buff's text for either side through ZQXLocalization on each call, so nothing
 * translated is kept in the row.
 */
#include "superstars/rows/TrainerBuffDescData.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/TrainerBuffDesc_generated.h"

FLAT_TABLE(0, TrainerBuffDescDataManager, "db_TrainerBuffDesc.bin", TrainerBuffDescFlatBuffer, ID)

std::string TrainerBuffDescData::desc() const { return ZQXLocalization::Get(View(raw->Desc())); }
std::string TrainerBuffDescData::descAI() const { return ZQXLocalization::Get(View(raw->DescAI())); }
