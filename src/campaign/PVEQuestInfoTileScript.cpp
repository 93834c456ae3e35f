#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/QuestData.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PVEQuestInfoTileScript) {}

Ptr<QuestData> PVEQuestInfoTileScript::GetLastSelectedQuest()
{
    NOT_BUILT();
    return nullptr;
}

void PVEQuestInfoTileScript::Setup() { NOT_BUILT(); }
