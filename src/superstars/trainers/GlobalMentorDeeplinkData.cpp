#include "superstars/trainers/GlobalMentorDeeplinkData.h"

#include "data/FlatTable.h"
#include "data/tables/GlobalMentorDeeplink_generated.h"
#include "engine/core/NotBuilt.h"

FLAT_TABLE(0, GlobalMentorDeeplinkDataManager, "db_GlobalMentorDeeplink.bin", GlobalMentorDeeplinkFlatBuffer, SSID)

List<std::string> GlobalMentorDeeplinkData::Deeplinks() const { return ListOf(raw->Deeplink()); }

void GlobalMentorDeeplinkDataManager::RedirectToSSSource(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
Routine GlobalMentorDeeplinkDataManager::CoMoveToSSManageUI(Ptr<WrestlerItem>, bool)
{
    NOT_BUILT();
    co_return;
}
