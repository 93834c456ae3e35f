#include "superstars/shards/ShardConvertTabController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(ShardConvertTabController) {}

void ShardConvertTabController::Populate(const Ptr<WrestlerItem>&, const Ref<ShardConversionPopupController>&) { NOT_BUILT(); }
