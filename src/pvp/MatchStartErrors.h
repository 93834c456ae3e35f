#pragma once
#include "engine/core/Callback.h"

// Tells why a match or a team cannot be entered, with the server's code for it.
void ProcessPVPMatchStartError(int code, Callback<> done = nullptr);
