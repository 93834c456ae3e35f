#include "events/missions/MissionRewardTile.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Find.h"
#include "engine/ui/Image.h"
#include "ui/effects/IconFlight.h"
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

void MissionRewardTile::Collect(const Ref<SceneObject>& place)
{
    if (const Ref<SceneObject> icon = FindBelow(*place, "Icon")) FlyIcons(icon->GetComponent<Image>());
    if (const Ref<MissionRewardTile> tile = place->GetComponentBelow<MissionRewardTile>()) tile->PlayClaimTween();
}

void MissionRewardTile::PlayClaimTween() { PlayTween(claimTween); }
void MissionRewardTile::PlayMonthlyCalendarClaimTween() { PlayTween(montlyCalendarClaimTween); }
