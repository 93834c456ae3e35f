#include "ui/AuxBeginDrag.h"

DESCRIBE(AuxBeginDrag) {}
