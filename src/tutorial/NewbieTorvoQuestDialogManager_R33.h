#pragma once
#include "engine/core/NotBuilt.h"

#include <string>

// What the guide of new players says about their quests.
struct NewbieTorvoQuestDialogManager_R33 {
    static void CheckAndShowActiveTorvoQuestDialog(const std::string& block) { NOT_BUILT(); }
};
