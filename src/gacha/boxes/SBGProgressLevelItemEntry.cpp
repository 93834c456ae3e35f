#include "gacha/boxes/SBGProgressLevelItemEntry.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SBGProgressLevelItemEntry) {}

void SBGProgressLevelItemEntry::Populate(const std::string&, bool, int) { NOT_BUILT(); }
void SBGProgressLevelItemEntry::Populate(const std::string&, int) { NOT_BUILT(); }
void SBGProgressLevelItemEntry::PlayTween(int) { NOT_BUILT(); }
