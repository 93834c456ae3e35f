#include "gacha/opening/ButtonSet.h"

#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(ButtonSet)
{
    FIELDS(ButtonParent, CostLabel, CountLabel, CurrencyIcon, GachaPullOption)
    OPTIONAL_FIELDS(PercentOffParent, PercentOffLabel, Guaranteed, GuaranteedValue, GuaranteedRarity)
}
