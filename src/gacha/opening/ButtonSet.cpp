#include "gacha/opening/ButtonSet.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(ButtonSet)
{
    FIELDS(ButtonParent, CostLabel, CountLabel, CurrencyIcon, GachaPullOption)
    FIELD(PercentOffParent).Optional();
    FIELD(PercentOffLabel).Optional();
    FIELD(Guaranteed).Optional();
    FIELD(GuaranteedValue).Optional();
    FIELD(GuaranteedRarity).Optional();
}
