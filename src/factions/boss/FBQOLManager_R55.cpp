#include "factions/boss/FBQOLManager_R55.h"

#include "core/ZQXLocalization.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/PersonalQoLMilestoneData.h"
#include "ui/popups/UIToolTipController.h"

void FBQOLManager_R55::ShowToolTipQoL(const Ref<SceneObject>& icon, const List<Ptr<FactionQoLBenefitData>>& benefits)
{
    float sum = 0;
    for (const Ptr<FactionQoLBenefitData>& benefit : benefits) sum += benefit->BenefitValue;
    UIToolTipController::Instance()->Show(icon, {}, ZQXLocalization::Fill(benefits[0]->Desc, sum * 100));
}

std::optional<PersonalQOLMilestone> FBQOLManager_R55::GetPersonalMilestone() const
{
    const Ptr<BossEventData> event = BossEventManager::HasInstance() ? BossEventManager::Instance()->currentBossEvent : nullptr;
    const Ptr<PersonalQoLMilestoneData> row =
        event ? PersonalQoLMilestoneDataManager::Instance().GetData(event->PersonalQOLID, /*allowNull=*/true) : nullptr;
    if (!row || row->Conditions.empty()) return std::nullopt;
    const int most = row->Conditions.back();
    return PersonalQOLMilestone{std::min(CurrentPersonalPoint, most), most};
}
