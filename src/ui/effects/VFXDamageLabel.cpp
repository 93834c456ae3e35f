#include "ui/effects/VFXDamageLabel.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(VFXDamageLabel) { FIELDS(TxtDamage, TxtCrit, RadialShatter, VfxDodge) }
