#include "superstars/roster/SSPreviewActorGroupScript.h"

DESCRIBE(SSPreviewActorGroupScript) {}
