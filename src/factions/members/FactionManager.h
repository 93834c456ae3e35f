#pragma once
#include "core/Singleton.h"
#include "factions/members/FactionData.h"

// The faction as older screens know it.
class FactionManager : public Singleton<FactionManager> {
    COMPONENT(FactionManager, Singleton<FactionManager>)
public:
    static void MakeInstance(); // unless there is one

    const Ptr<FactionData> PlayerFaction = New<FactionData>();
};
