#include "engine/core/readers/Gzip.h"
#include "Fuzz.h"

FUZZ { UnpackGzip(bytes, 1 << 20); }
