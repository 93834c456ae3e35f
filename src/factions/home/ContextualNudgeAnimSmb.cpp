#include "factions/home/ContextualNudgeAnimSmb.h"

DESCRIBE(ContextualNudgeAnimSmb) {}
