#include "social/FactionChatPopupController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionChatPopupController) {}

void FactionChatPopupController::UpdateWrestlerHelp() { NOT_BUILT(); }
