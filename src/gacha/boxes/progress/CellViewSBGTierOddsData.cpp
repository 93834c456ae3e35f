#include "gacha/boxes/progress/CellViewSBGTierOddsData.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"

DESCRIBE(CellViewSBGTierOddsData) { FIELDS(lbTier, lbRate) }

void CellViewSBGTierOddsData::SetData(const SBGProgressTierOddsData& odds)
{
    Write(lbTier, ZQXLocalization::Fill("!!R32_SBG_TOOLTIP_TIER", odds.tier));
    if (odds.oddsValue > 0) Write(lbRate, ZQXLocalization::Fill("!!R32_SBG_TOOLTIP_RATE", Fraction(odds.oddsValue, "0.0")));
    else Write(lbRate, ZQXLocalization::Get(odds.oddsValue == 0 ? "!!R37_SBG_EMPTY_TIER_PERCENTAGE" : "!!R37_SBG_LOCKED_TIER_PERCENTAGE"));
}
