#include "ui/Touchable.h"

DESCRIBE(Touchable) {}
