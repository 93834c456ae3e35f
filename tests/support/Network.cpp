#include "engine/net/Traffic.h"
#include "tests/support/TestRun.h"

// A frame starts when all that was under way has arrived.
static const bool settles = TestRun::SettleWhile(Traffic::IsMoving);
