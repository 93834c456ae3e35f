#include "factions/expeditions/FactionPROfficeController.h"

#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/expeditions/FactionPROfficeMissionSlotController.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionPROfficeController)
{
    FIELDS(missionSlotPrefab, listMissionRoot)
    OPTIONAL_FIELDS(objQoLIcon)
    BUTTONS(OnclickToolTipQoL)
}

void FactionPROfficeController::OnCreated()
{
    for (int i = 0; i < MAX_AMOUNT_OF_MISSION; ++i) ListMissionSlot.Add(Instantiate(missionSlotPrefab, listMissionRoot));
}

void FactionPROfficeController::Populate(const Ptr<FactionPROfficeData>& office)
{
    UpdateIconQOL();
    for (size_t i = 0; i < ListMissionSlot.size(); ++i) ListMissionSlot[i]->Populate(office->ListFactionMissionData[i], int(i));
}

void FactionPROfficeController::UpdateIconQOL()
{
    qoLBenefitData = FBQOLManager_R55::Instance().GetDataBoostQOlByType(FactionBenefitBoost::ExpeditionFaster);
    Switch(objQoLIcon, !qoLBenefitData.empty());
}
void FactionPROfficeController::OnclickToolTipQoL() { FBQOLManager_R55::ShowToolTipQoL(objQoLIcon, qoLBenefitData); }

bool FactionPROfficeController::HasReturned() const
{
    return ListMissionSlot.Any(
        [](const auto& slot) { return slot->missionResponeData && slot->missionResponeData->State == FactionMissionState::Returned; });
}
