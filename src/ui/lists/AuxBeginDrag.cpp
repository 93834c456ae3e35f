#include "ui/lists/AuxBeginDrag.h"

DESCRIBE(AuxBeginDrag) {}
