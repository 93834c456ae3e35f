#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"

#include <string>

struct GroupFactionQuest {
    std::string ID;
    bool isComplete = false, isClaimed = false;
};

// The quests on which the whole faction works.
class GroupFactionQuestManager {
public:
    static List<GroupFactionQuest> GetQuests()
    {
        NOT_BUILT();
        return {};
    }
};
