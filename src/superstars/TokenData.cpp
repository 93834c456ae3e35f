#include "superstars/TokenData.h"
#include "engine/core/NotBuilt.h"

BATCH_TABLE(18, TokenDataManager, "db_Token.json", TableFormat::OldJson)
COLUMNS(TokenData) { NOT_BUILT(); }
