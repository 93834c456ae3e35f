#include "gacha/boxes/SortTypeTileScript_r32.h"

#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "ui/text/ZQXText.h"

DESCRIBE(SortTypeTileScript_r32) { FIELDS(rewardLeftText) }

void SortTypeTileScript_r32::OnFirstFrame()
{
    if (const Ref<Button> button = GetComponent<Button>()) button->SetComponentEnabled(true);
    if (const Ref<Graphic> area = GetComponent<Graphic>()) area->SetCatchesTouches(true);
}
