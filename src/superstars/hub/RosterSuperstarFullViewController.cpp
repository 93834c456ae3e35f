#include "superstars/hub/RosterSuperstarFullViewController.h"

DESCRIBE(RosterSuperstarFullViewController) {}
