#include "superstars/PosterData.h"
#include "data/FlatTable.h"
#include "data/tables/Poster_generated.h"
#include "engine/core/NotBuilt.h"
#include "superstars/WrestlerData.h"

FLAT_TABLE(26, PosterDataManager, "db_Poster.bin", PosterFlatBuffer, PosterID)

Ptr<WrestlerData> PosterData::WrestlerToRecruit() const
{
    NOT_BUILT();
    return nullptr;
}
