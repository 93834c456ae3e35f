#pragma once
#include "engine/core/Enum.h"

#include <string>

ENUM(NewbieTorvoQuestState_R33, InProgress = 0, Claimable, Claimed)

// A quest of the line for new players.
class NewbieTorvoQuest_R33 {
public:
    std::string ID;
    NewbieTorvoQuestState_R33 State = NewbieTorvoQuestState_R33::InProgress;
    float LastProgress = 0, Progress = 0;
    int Order = 0;
};
