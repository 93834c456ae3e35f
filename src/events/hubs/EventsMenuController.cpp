#include "events/hubs/EventsMenuController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(EventsMenuController) {}

void EventsMenuController::UpdateStipulationShopBadging() { NOT_BUILT(); }
void EventsMenuController::ScrollToStipulationSection() { NOT_BUILT(); }

void EventsMenuController::Setup() { NOT_BUILT(); }
