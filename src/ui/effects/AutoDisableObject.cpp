#include "ui/effects/AutoDisableObject.h"

DESCRIBE(AutoDisableObject) {}
