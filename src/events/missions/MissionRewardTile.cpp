#include "events/missions/MissionRewardTile.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "ui/TemplateParts.h"

DESCRIBE(MissionRewardTile)
{
    FIELDS(Icon, Amount)
    OPTIONAL_FIELDS(claimTween, montlyCalendarClaimTween)
}

void MissionRewardTile::ShowAmount(int count)
{
    amount = count;
    Write(Amount, "x" + ZQXLocalization::GetFormattedNumber(count));
}

void MissionRewardTile::PlayClaimTween() { PlayTween(claimTween); }
void MissionRewardTile::PlayMonthlyCalendarClaimTween() { PlayTween(montlyCalendarClaimTween); }
