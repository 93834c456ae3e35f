#include "events/contests/UICSSTooltip_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UICSSTooltip_R44) {}

void UICSSTooltip_R44::Close() { NOT_BUILT(); }
