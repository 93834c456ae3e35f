#pragma once
#include "ui/stack/UIScreen.h"

class QuestData;

// What is known about a quest of the map.
class PVEQuestInfoTileScript : public UIScreen {
    COMPONENT(PVEQuestInfoTileScript, UIScreen)
public:
    void Setup() override;
    Ptr<QuestData> GetLastSelectedQuest();
};
