#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

// Something to use up in a battle.
class ConsumableData {
public:
    std::string ID;
    std::string Description() const { return {}; } // of what its ability does
};
class ConsumableDataManager {
public:
    static ConsumableDataManager& Instance()
    {
        static ConsumableDataManager instance;
        return instance;
    }
    Ptr<ConsumableData> GetFromCurrencyId(std::string_view currencyID)
    {
        NOT_BUILT();
        return nullptr;
    }
};
