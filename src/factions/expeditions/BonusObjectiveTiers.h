#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"

// What a mission pays more for, in tiers: superstars of an era, or much talent.
class BonusObjectiveTiers {
public:
    List<Ptr<WrestlerItem>> GetAutorFillWrestlers(const List<Ptr<WrestlerItem>>& pool) const; // the best choice for it
    int GetTier(const List<Ptr<WrestlerItem>>& superstars) const;                             // from 1; 0: none

    List<int> TierRequirements; // by tier
};

class FactionMissionBonusObjectiveManager {
public:
    static Ptr<BonusObjectiveTiers> GetBo(int id); // may be none
};
