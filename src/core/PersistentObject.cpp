#include "core/PersistentObject.h"

DESCRIBE(PersistentObject) {}
