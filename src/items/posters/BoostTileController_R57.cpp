#include "items/posters/BoostTileController_R57.h"

#include "battle/rules/BuffData.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Text.h"
#include "items/posters/MomentPosterBoostItem.h"
#include "superstars/Enums.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/effects/VFXManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

DESCRIBE(BoostTileController_R57) { FIELDS(descriptionLabel, valueLabel, flareAnchor) }

static bool IsPercent(const MomentPosterBoostItem& boost) { return boost.buffData && boost.buffData->ParamType == BuffParamType::Percent; }
// In single precision, where 0.035 * 100 is exactly a half.
static int RoundNarrowed(double value) { return ToInt(RoundHalfEven(float(value))); }

std::string BoostTileController_R57::Describe(const MomentPosterBoostItem& boost)
{
    const MomentPosterGameMode mode = boost.AffectGameMode();
    return mode == MomentPosterGameMode::GLOBAL ? boost.Desc()
                                                : Format("[{0}] {1}", WrestlerTileScript::GetDescGameModeName(mode), boost.Desc());
}
void BoostTileController_R57::Populate(const MomentPosterBoostItem& boost) { Write(descriptionLabel, "- " + Describe(boost)); }

void BoostTileController_R57::GetValueNextLevel(const MomentPosterBoostItem& boost, int currLevel, int nextLevel)
{
    const int gain = RoundNarrowed(boost.CalculateBoostLevel(nextLevel)) - RoundNarrowed(boost.CalculateBoostLevel(currLevel));
    Write(valueLabel, Format("<color=@mint>+{0}{1}</color>", gain, IsPercent(boost) ? PercentSign() : ""));
}

void BoostTileController_R57::GetValueLevelForDetailTab(const MomentPosterBoostItem& boost, int currLevel, int nextLevel, float delayTime)
{
    const double before = boost.CalculateBoostLevel(currLevel), after = boost.CalculateBoostLevel(nextLevel);
    Switch(valueLabel, after > before);
    if (after <= before) return;

    if (IsPercent(boost))
        Write(valueLabel, Format("{0}{2} > <color=@mint>{1}{2}</color>", RoundNarrowed(before), RoundNarrowed(after), PercentSign()));
    else
        Write(valueLabel,
            Format("{0} > <color=@mint>{1}</color>", Grouped(ToInt(RoundHalfEven(before))), Grouped(ToInt(RoundHalfEven(after)))));
    StartRoutine(FlareAfter(delayTime));
}

Routine BoostTileController_R57::FlareAfter(float seconds)
{
    co_await Seconds(seconds);
    UpdateVfxLevelUp();
}

void BoostTileController_R57::UpdateVfxLevelUp() { VFXManager::ReplaceAt(flareAnchor, "R57/FX_StatFlare"); }
