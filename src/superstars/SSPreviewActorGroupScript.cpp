#include "superstars/SSPreviewActorGroupScript.h"

DESCRIBE(SSPreviewActorGroupScript) {}
