#include "social/ChatStackController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(ChatStackController) {}

void ChatStackController::Setup() { NOT_BUILT(); }
