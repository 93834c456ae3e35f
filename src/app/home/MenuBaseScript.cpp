#include "app/home/MenuBaseScript.h"

DESCRIBE(MenuBaseScript) {}
