#pragma once
#include "data/DataManager.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"

struct GlobalMentorDeeplinkFlatBufferDataRaw;

// Where a group's superstar can be had: deep links, the best first.
class GlobalMentorDeeplinkData : public FlatRow<GlobalMentorDeeplinkFlatBufferDataRaw> {
public:
    List<std::string> Deeplinks() const;
};
class GlobalMentorDeeplinkDataManager : public DataManager<GlobalMentorDeeplinkData> {
    BINARY_TABLE_MANAGER(GlobalMentorDeeplinkDataManager)
public:
    // To the first of those places that is open to the player, else to the superstar's own page.
    void RedirectToSSSource(const Ptr<WrestlerItem>& wrestler);
    // Run by the screen manager, for it outlives the screen that asks. `isAlone`: no arrows lead to others.
    static Routine CoMoveToSSManageUI(Ptr<WrestlerItem> wrestler, bool fromCollection, bool isAlone = false);
};
