#include "events/EventsMenuController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(EventsMenuController) {}

void EventsMenuController::UpdateStipulationShopBadging() { NOT_BUILT(); }
