#include "factions/headquarters/FactionData.h"

#include "factions/expeditions/FactionPROfficeData.h"

FactionData::FactionData() : PlayerFactionPROffice(New<FactionPROfficeData>()) {}
