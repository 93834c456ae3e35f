#include "superstars/mentors/UnlockMentorManager.h"

#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "superstars/rows/EntourageSlotData.h"

static constexpr std::string_view kPreference = "UnlockMentor";

bool UnlockMentorManager::IsFirstTimeUnlockMentor() { return Preferences::GetText(kPreference, "True") != "False"; }
void UnlockMentorManager::SetFirstTimeUnlockMentor(bool isFirstTime) { Preferences::SetText(kPreference, isFirstTime ? "True" : "False"); }

void UnlockMentorManager::UpdateConditionSlotMentor()
{
    const Ptr<EntourageSlotSetData> set = EntourageSlotSetDataManager::Instance().GetData(MiscParams::Instance().EntourageSlotSetIDForMale);
    if (!set) return;
    for (const std::string& id : set->entourageSlots) {
        const Ptr<EntourageSlotData> slot = EntourageSlotDataManager::Instance().GetData(id);
        if (!slot || slot->EntourageType != EntourageKind::Mentor) continue;
        unlockStar = slot->UnlockStar;
        unlockTier = NameOf(slot->UnlockTier);
    }
}
