#include "ui/effects/AutoReleaseMaterial.h"

DESCRIBE(AutoReleaseMaterial) { FIELDS(IsRoot) }
