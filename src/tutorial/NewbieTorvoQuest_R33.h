#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"

#include <optional>
#include <string>

class NewbieTorvoQuestData_R33;
class Value;

ENUM(NewbieTorvoQuestState_R33, InProgress = 0, Claimable, Claimed)

// A quest of the line for new players, as the server keeps it. PlayerInfoScript holds them all.
class NewbieTorvoQuest_R33 {
public:
    // None when the server names a state that there is not.
    static std::optional<NewbieTorvoQuest_R33> Parse(std::string_view id, const Value& record);
    void Update(const NewbieTorvoQuest_R33& newer);
    bool IsActive() const { return State != NewbieTorvoQuestState_R33::Claimed; }
    Ptr<NewbieTorvoQuestData_R33> QuestData() const; // may be none

    std::string ID;
    NewbieTorvoQuestState_R33 State = NewbieTorvoQuestState_R33::InProgress;
    float LastProgress = 0, Progress = 0;
    int Order = 0; // in which they are shown
};
