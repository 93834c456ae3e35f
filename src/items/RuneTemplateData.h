#pragma once
#include "items/BeltRuneTables.h"

// A rune with fixed effects, for the belts of foes.
class RuneTemplateData {
public:
    std::string ID;
    BuffList GetPrimaryEffects() const
    {
        NOT_BUILT();
        return {};
    }
    BuffList GetSecondaryEffects() const
    {
        NOT_BUILT();
        return {};
    }
};
using RuneTemplateDataManager_R41 = BeltRuneTable<RuneTemplateData>;
