#include "battle/hud/HeroPortraitScript.h"

#include "battle/hud/HealthBarNotch.h"
#include "engine/core/NotBuilt.h"

HeroPortraitScript::CountdownShown HeroPortraitScript::SetHealthCountdown(float, float, int, int)
{
    NOT_BUILT();
    return {.isOver = true};
}
void HeroPortraitScript::SetHealthCountdown_R50(int) { NOT_BUILT(); }
void HeroPortraitScript::ShowFailMark(int) { NOT_BUILT(); }
List<Ref<HealthBarNotchIcon>> HeroPortraitScript::GetHealthCountdownLootIcons() const { return List<Ref<HealthBarNotchIcon>>(icons); }
bool HeroPortraitScript::IsBusy() const
{
    return GetObject().IsActive() && icons.Any([](const Ref<HealthBarNotchIcon>& icon) { return icon && icon->IsBusy(); });
}
