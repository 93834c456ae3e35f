#include "analytics/RedRingTrackerManager.h"
#include "engine/core/NotBuilt.h"

void RedRingTrackerManager::OnShowRedRing() { NOT_BUILT(); }
void RedRingTrackerManager::OnHideRedRing() { NOT_BUILT(); }
void RedRingTrackerManager::Update() { NOT_BUILT(); }
