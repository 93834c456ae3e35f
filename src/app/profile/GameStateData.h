#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class QuestData;
class WrestlerItem;

// The battle that runs or comes next: its mode, quest and line-ups.
class GameStateData {
public:
    Ptr<QuestData> CurrentActiveQuest;
    bool IsPVP = false, IsFightCard = false, IsFactionFeud = false, IsFactionBoss = false, IsInvasion = false;
    List<Ptr<WrestlerItem>> PlayerWrestlers = List<Ptr<WrestlerItem>>(5), OpponentWrestlers = List<Ptr<WrestlerItem>>(5);
};
