#pragma once
#include <cstdint>
#include <string>

// Game and server live by one clock, which the test moves: to see a phase end while the player looks on.
//
//     const SharedClock clock;
//     clock.GoNear("FactionWars.EndTime", 5);
//     game.Seconds(10);
class SharedClock {
public:
    SharedClock(); // begins with the machine's time
    ~SharedClock();

    static void Set(int64_t microseconds); // since 1970
    static void GoAhead(double hours);
    // So many seconds before what comes next in a column, or before "2027-01-03T22:00". Phases change on the hour.
    static void GoNear(const std::string& moment, double seconds);
};
