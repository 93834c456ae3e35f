#include "app/home/HomeScreenEventHub.h"

DESCRIBE(R42HomeScreenEventEmitter) {}
