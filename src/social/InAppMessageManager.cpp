#include "social/InAppMessageManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(InAppMessageManager) {}

void InAppMessageManager::TriggerMessage(const std::string& placement, const List<Callback<>>& buttons) { NOT_BUILT(); }
