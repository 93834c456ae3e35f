#include "superstars/stage/SSPreviewActorGroupScript.h"

DESCRIBE(SSPreviewActorGroupScript) {}
