#pragma once
#include "superstars/rows/AbilityData.h"

// Passive moves were planned, and the superstars' rows have a column for one, but no table of them was ever shipped in a form
// that the game reads. Nothing loads this one: every look-up finds none.
class PassiveAbilityData : public AbilityData {};

class PassiveAbilityDataManager : public DataManager<PassiveAbilityData> {
    TABLE_MANAGER(PassiveAbilityDataManager)
};
