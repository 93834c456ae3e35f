#pragma once
#include <string>

// What the guide of new players says about their quests.
struct NewbieTorvoQuestDialogManager_R33 {
    static void CheckAndShowActiveTorvoQuestDialog(const std::string& block); // once, while the line runs
};
