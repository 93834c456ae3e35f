#include "gacha/opening/CardPackage.h"

#include "core/OptionalFields.h"
#include "ui/TemplateParts.h"

DESCRIBE(CardPackage_StarItem)
{
    FIELDS(StarEffectContainer)
    OPTIONAL_FIELDS(StarRevealEffect)
}

void CardPackage_StarItem::PlayStarRevealEffect() { Switch(StarRevealEffect, true); }
