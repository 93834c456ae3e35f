#include "factions/boss/FBQOLManager_R55.h"

#include "core/ZQXLocalization.h"
#include "ui/popups/UIToolTipController.h"

void FBQOLManager_R55::ShowToolTipQoL(const Ref<SceneObject>& icon, const List<Ptr<FactionQoLBenefitData>>& benefits)
{
    float sum = 0;
    for (const Ptr<FactionQoLBenefitData>& benefit : benefits) sum += benefit->BenefitValue;
    UIToolTipController::Instance()->Show(icon, {}, ZQXLocalization::Fill(benefits[0]->Desc, sum * 100));
}
