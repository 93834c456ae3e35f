#include "superstars/WrestlerLinksData.h"
#include "data/FlatTable.h"
#include "data/tables/WrestlerLinks_generated.h"
#include "engine/core/NotBuilt.h"

FLAT_TABLE(41, WrestlerLinksDataManager, "db_WrestlerLinks.bin", WrestlerLinksFlatBuffer, ID)

List<Ptr<EraAndStableData>> WrestlerLinksDataManager::GetSSLinkList(std::string_view groupID)
{
    NOT_BUILT();
    return {};
}
