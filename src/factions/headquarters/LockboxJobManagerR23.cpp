#include "factions/headquarters/LockboxJobManagerR23.h"

// The makers have put it away; its tables still come.
Ptr<LockboxJobManagerR23::CurrentLockBoxData> LockboxJobManagerR23::GetCurrentLockBoxData(int, int, bool) { return nullptr; }
