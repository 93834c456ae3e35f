#include "gacha/opening/CardPackage.h"

#include "ui/TemplateParts.h"

DESCRIBE(CardPackage_StarItem)
{
    FIELD(StarRevealEffect).Optional();
    FIELDS(StarEffectContainer)
}

void CardPackage_StarItem::PlayStarRevealEffect() { Switch(StarRevealEffect, true); }
