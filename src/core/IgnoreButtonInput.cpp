#include "core/IgnoreButtonInput.h"

DESCRIBE(IgnoreButtonInput) { FIELDS(Lock) }
