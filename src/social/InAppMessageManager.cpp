#include "social/InAppMessageManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(InAppMessageManager) {}

void InAppMessageManager::TriggerMessage(const std::string& placement, const Value& buttons) { NOT_BUILT(); }
