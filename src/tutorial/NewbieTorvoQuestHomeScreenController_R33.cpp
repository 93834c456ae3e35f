#include "tutorial/NewbieTorvoQuestHomeScreenController_R33.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(NewbieTorvoQuestHomeScreenController_R33) {}

void NewbieTorvoQuestHomeScreenController_R33::Populate() { NOT_BUILT(); }
void NewbieTorvoQuestHomeScreenController_R33::RefreshTorvoQuestUI() { NOT_BUILT(); }
