#pragma once
#include "core/Singleton.h"

class WrestlerItem;

// The player's lineup against the faction boss.
class FBLineupManager_R53 : public Singleton<FBLineupManager_R53> {
    COMPONENT(FBLineupManager_R53, Singleton<FBLineupManager_R53>)
public:
    void UpdateSSInLineup(const Ptr<WrestlerItem>& superstar);
    void RemoveSSFromLineup(const Ptr<WrestlerItem>& superstar);
};
