#pragma once
#include "core/Singleton.h"

class Image;

// A quest that a faction works on together.
class GroupFactionQuest {
public:
    std::string ID, Desc;
    int maxProgress = 0;
    bool isComplete = false, isClaimed = false;
};

// All such quests of the player's faction.
class GroupFactionQuestManager : public Singleton<GroupFactionQuestManager> {
    COMPONENT(GroupFactionQuestManager, Singleton<GroupFactionQuestManager>)
public:
    Ptr<GroupFactionQuest> GetQuestByID(std::string_view id); // none when it is not available
    void LoadGroupQuestCurrencyToImage(const Ref<Image>& image);

    List<Ptr<GroupFactionQuest>> quests; // those that are available
};
