#pragma once
#include <cstdint>

// What time the machine says it is: microseconds since 1970 in UTC. Clock and the local server's clock follow from it.
namespace MachineClock {

int64_t Microseconds();
void Hold(int64_t microseconds); // for tests: it stands still there from now on

} // namespace MachineClock
