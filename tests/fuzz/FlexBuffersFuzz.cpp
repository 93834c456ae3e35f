#include "engine/core/readers/FlexBuffers.h"
#include "Fuzz.h"

FUZZ { ReadFlexBuffers(bytes, 1 << 20); }
