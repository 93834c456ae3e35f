#include "factions/invasion/InvasionOpponentHealthInfo_r28.h"

#include "battle/rules/BoostController.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(InvasionOpponentHealthInfo_r28) { FIELDS(HealthInfoObject, mHealth, mHealthBar) }

void InvasionOpponentHealthInfo_r28::Populate(const Ptr<WrestlerItem>& superstar, const Ptr<InvasionMapNodeSlotStateData>& slot)
{
    mWrestler = superstar;
    mSlotStateData = slot;
    UpdateHealingStatus();
}

void InvasionOpponentHealthInfo_r28::UpdateHealingStatus()
{
    if (!mWrestler || !mSlotStateData) return;
    const Ptr<InvasionUserSlotData> own = mSlotStateData->CurrentOwnerSlot();
    const bool isDefeated = own && own->Status == InvasionSlotStatus::Defeated;
    int unused = mWrestler->GetCurrentHP(), full = mWrestler->HP();
    BoostController::GetWrestlerHealthWithTrainerBuffR15(*mWrestler, unused, full, /*viewOnly=*/false);
    const int left = mSlotStateData->RemainDefenseWrestlerHP().Get(std::string(mWrestler->Form->ID), 0);
    Switch(HealthInfoObject, left != full && left > 0 && !isDefeated);
    Write(mHealth, Format("{0}/{1}", Grouped(left), Grouped(full)));
    mHealthBar->SetFillAmount(float(left) / float(std::max(full, 1)));
}
