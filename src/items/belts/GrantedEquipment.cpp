#include "items/belts/GrantedEquipment.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"

// Whether there were any.
template <class Add>
static bool AddEach(const Value& granted, const char* key, Add add)
{
    const Value records = TFUtils::TryLoadList(granted, key);
    if (!records.IsList()) return false;
    for (const Value& record : records.List()) Guarded("a belt or rune that was granted", [&] { add(record); });
    return !records.List().empty();
}

void GrantBeltsAndRunes(const Value& granted)
{
    if (!granted.IsMap()) return;
    BeltRuneManager_R39& holdings = *BeltRuneManager_R39::GetBeltRuneManager();
    const auto addRune = [&](const Value& record) {
        holdings.AddRuneItem(New<RuneItem_R39>(record), /*earning=*/true, /*isNew=*/true, /*dispatchRosterBadge=*/false);
    };
    const bool hasBelts = AddEach(granted, "belts",
        [&](const Value& record) { holdings.AddBeltItem(New<BeltItem_R39>(record), /*isNew=*/true, /*dispatchRosterBadge=*/false); });
    const bool hasRunes = AddEach(granted, "runes", addRune);
    const bool hasSkillRunes = AddEach(granted, "skill_rune", addRune);
    if (hasBelts || hasRunes || hasSkillRunes) holdings.UpdateLocalCacheAfterGotReward(false);
    if (hasBelts || hasSkillRunes) BadgingSystemManager_R48::TellRoster();
}
