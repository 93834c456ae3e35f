#pragma once
#include "data/DataManager.h"
#include "superstars/Forward.h"

struct WrestlerLinksFlatBufferDataRaw;

// Two groups of superstars that belong together.
class WrestlerLinksData : public FlatRow<WrestlerLinksFlatBufferDataRaw> {};
class WrestlerLinksDataManager : public DataManager<WrestlerLinksData> {
    BINARY_TABLE_MANAGER(WrestlerLinksDataManager)
public:
    List<Ptr<EraAndStableData>> GetSSLinkList(std::string_view groupID); // eras and stables by which the group is linked
};
