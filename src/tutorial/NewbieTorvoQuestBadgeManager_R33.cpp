#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(NewbieTorvoQuestBadgeManager_R33) { FIELDS(QuestBadge, mObjBadge) }
DESCRIBE(TorvoBadgeData) { FIELD(TorvoBadge).Optional(); }

void NewbieTorvoQuestBadgeManager_R33::Populate(bool) { NOT_BUILT(); }
void NewbieTorvoQuestBadgeManager_R33::ShowWhenQuestClaimable() { NOT_BUILT(); }
