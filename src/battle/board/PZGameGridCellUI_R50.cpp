#include "battle/board/PZGameGridCellUI_R50.h"

DESCRIBE(PZGameGridCellUI_R50) {}
