/*
 * Gives the superstar hub component a description with nothing in it.
 */
#include "superstars/roster/RosterSuperstarHubController.h"

DESCRIBE(RosterSuperstarHubController) {}
