#include "factions/quests/GroupFactionQuestManager.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(GroupFactionQuestManager) { SCENE("FrontEndScene"); }

Ptr<GroupFactionQuest> GroupFactionQuestManager::GetQuestByID(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}
void GroupFactionQuestManager::LoadGroupQuestCurrencyToImage(const Ref<Image>&) { NOT_BUILT(); }
