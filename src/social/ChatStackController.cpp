#include "social/ChatStackController.h"

DESCRIBE(ChatStackController) {}
