#pragma once
#include "core/Singleton.h"
#include "factions/headquarters/FactionData.h"

class FactionTiersData;

// The faction as older screens know it.
class FactionManager : public Singleton<FactionManager> {
    COMPONENT(FactionManager, Singleton<FactionManager>)
public:
    static void MakeInstance();                    // unless there is one
    Ptr<FactionTiersData> factionTierData() const; // what its level offers; may be none

    const Ptr<FactionData> PlayerFaction = New<FactionData>();
};
