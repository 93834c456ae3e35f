#include "app/profile/PlayerInfoScript.h"

DESCRIBE(PlayerInfoScript) {}
