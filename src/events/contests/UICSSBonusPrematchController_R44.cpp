#include "events/contests/UICSSBonusPrematchController_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UICSSBonusPrematchController_R44) {}

void UICSSBonusPrematchController_R44::Setup(ICSSTour_R44&, const List<Ptr<WrestlerItem>>&) { NOT_BUILT(); }
void UICSSBonusPrematchController_R44::OnFocusScreen(const List<Ptr<WrestlerItem>>&) { NOT_BUILT(); }
